import { PreviewFrame } from './preview_frame'

/** Stops the download of the video when the page closes. */
const release = (video: HTMLVideoElement) => () => {
  video.removeAttribute('src')
  video.load()
}

/** Page with a video that starts at once. */
export const VideoPreview = ({ videoUrl, loop }: { videoUrl?: string; loop?: boolean }) => (
  <PreviewFrame>
    {/* biome-ignore lint/a11y/useMediaCaption: videos of users have no captions */}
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
