import { PreviewFrame } from './preview_frame'

/** One film, which plays at once. */
export const VideoPreview = ({ videoUrl }: { videoUrl?: string }) => (
  <PreviewFrame>
    {/* biome-ignore lint/a11y/useMediaCaption: films of users have none */}
    <video
      ref={(video) => () => {
        // Ends the download too.
        video?.removeAttribute('src')
        video?.load()
      }}
      src={videoUrl}
      autoPlay
      controls
      playsInline
      className="invisible size-full data-ready:visible"
      onLoadedData={({ currentTarget }) => {
        currentTarget.dataset.ready = ''
      }}
    />
  </PreviewFrame>
)
