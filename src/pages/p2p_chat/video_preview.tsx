import { PreviewFrame } from './preview_frame'

/** With the page, the download ends too. */
const release = (video: HTMLVideoElement) => () => {
  video.removeAttribute('src')
  video.load()
}

/** One film, which plays at once. */
export const VideoPreview = ({ videoUrl, loop }: { videoUrl?: string; loop?: boolean }) => (
  <PreviewFrame>
    {/* biome-ignore lint/a11y/useMediaCaption: films of users have none */}
    <video
      ref={release}
      src={videoUrl}
      autoPlay
      loop={loop}
      controls
      playsInline
      className="invisible size-full data-ready:visible"
      onLoadedData={({ currentTarget }) => {
        currentTarget.dataset.ready = ''
      }}
    />
  </PreviewFrame>
)
