import { icon } from '#/core/icons/icons'
import { colors } from '#/core/theme/theme'

/** Marks pinned announcements. */
export const GlyphPin = icon(
  { tinted: 'M9 3.5h6l-.8 6.2l3.3 3.8h-11l3.3-3.8Z', lines: 'M12 13.5v7' },
  16,
  colors.gold,
)
