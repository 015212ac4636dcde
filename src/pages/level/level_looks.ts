import type { AssetImage } from '#/gen/assets'
import type { LevelKind } from './level_data'

interface Look {
  background: AssetImage
  card: AssetImage
  panel: AssetImage
  /** Classes that set CSS variables for the colours of texts, boxes and the progress bar. */
  colours: string
}

/** Pictures and colours for each kind of level. */
export const levelLooks: Readonly<Record<LevelKind, Look>> = {
  wealth: {
    background: 'assets/images/wealth_bg.webp',
    card: 'assets/images/wealth_user_bg.webp',
    panel: 'assets/images/wealth_container_bg.webp',
    colours:
      '[--accent:#e7af1a] [--band-text:#fce8c5] [--band:linear-gradient(135deg,#4d381c,#8a6a34,#4d381c)] [--box:#1f170c] [--edge:#fce8c5] [--fill:linear-gradient(90deg,#b9a45c,#eacb61)] [--text:#b9ae99] [--title:#fae9c6]',
  },
  charm: {
    background: 'assets/images/charm_bg.webp',
    card: 'assets/images/charm_user_bg.webp',
    panel: 'assets/images/charm_container_bg.webp',
    colours:
      '[--accent:#ed6697] [--band-text:#f7c3d9] [--band:linear-gradient(135deg,#55203a,#94406a,#55203a)] [--box:#280e19] [--edge:#ef6096] [--fill:linear-gradient(90deg,#c66287,#ef6096)] [--text:#c8a9b3] [--title:#fac3d8]',
  },
  active: {
    background: 'assets/images/active_bg.webp',
    card: 'assets/images/active_user_bg.webp',
    panel: 'assets/images/active_container_bg.webp',
    colours:
      '[--accent:#66edb7] [--band-text:#c3f7f4] [--band:linear-gradient(135deg,#1d4a3f,#2f7a66,#1d4a3f)] [--box:#0e2822] [--edge:#60efad] [--fill:linear-gradient(90deg,#62c6a5,#60efad)] [--text:#a5c2b7] [--title:#c3fae0]',
  },
}
