import { readText } from '#/core/answers/readAnswer'
import { withoutScripts } from '#/core/format/text'
import { colors, isDark } from '#/core/theme/theme'
import { fmtDate } from './announcementRules'

/** HTML tags. A ">" inside of quotes doesn't end one. */
const TAGS = /<[a-z](?:"[^"]*"|'[^']*'|[^"'>])*>/gi
const ATTRIBUTES = /([^\s"'<>/=]+)(\s*=\s*)("[^"]*"|'[^']*'|[^\s"'>]*)/g

/**
 * Takes scripts out of a page of the exchange's own. The view that shows it runs none in any case: this keeps their
 * remains out of sight. Only tags are touched: "Bonus = 10 USDT" in a text stays.
 */
export const sanitizeHtml = (html: unknown): string =>
  withoutScripts(readText(html)).replace(TAGS, (tag) =>
    tag.replace(ATTRIBUTES, (_attribute, name: string, equals: string, value: string) =>
      /^on\w/i.test(name) ? '' : name + equals + cleanValue(value),
    ),
  )

const cleanValue = (value: string) =>
  value.replace(/javascript\s*:/gi, '').replace(/data\s*:[^;]*;base64/gi, '')

const escape = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')

const FACE = `-apple-system, system-ui, 'Segoe UI', Roboto, Helvetica, Arial, sans-serif`
const VIEWPORT = '<meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">'
const common = `
  body { margin: 0; padding: 16px; background: ${colors.bg}; color: ${colors.text};
    font: 15px/1.7 ${FACE}; overflow-wrap: break-word; -webkit-text-size-adjust: none; text-size-adjust: none }
  a { color: ${colors.green}; text-decoration: none }
  img { max-width: 100%; height: auto }
  table { width: 100%; border-collapse: collapse; font-size: 14px }
  th, td { padding: 8px; border: 1px solid ${colors.border} }`

/** One announcement, below its title and date. */
export const buildDocument = (title: string, date: string, body: string): string =>
  `<!doctype html><html><head>${VIEWPORT}<style>${common}
  .title { margin: 0 0 4px; font-size: 20px; font-weight: 700; line-height: 1.35 }
  .date { margin-bottom: 16px; color: ${colors.textMuted}; font-size: 13px }
  </style></head><body><h1 class="title">${escape(title)}</h1>${
    date && `<div class="date">${escape(date)}</div>`
  }${body}</body></html>`

/** The date above an announcement's text; empty when it can't be read. */
export function pageDate(time: unknown, language: string): string {
  const text = readText(time)
  const written = fmtDate(text, language)
  return written === text ? '' : written
}

/** Terms, fees and the like, whose title stands in the screen's bar. */
export const buildContentPage = (body: string): string =>
  `<!doctype html><html lang="en"><head>${VIEWPORT}<meta name="color-scheme" content="${isDark ? 'dark' : 'light'}"><style>${common}
  main { max-width: 720px; margin: 0 auto }
  h1 { font-size: 22px; font-weight: 700; letter-spacing: -0.2px }
  h2 { font-size: 18px; font-weight: 700 }
  h3 { font-size: 15px; font-weight: 600 }
  h1, h2, h3 { line-height: 1.35 }
  :is(h1, h2, h3):first-child { margin-top: 0 }
  th { background: ${colors.card}; color: ${colors.textSecondary}; text-align: left }
  hr { border: 0; border-top: 1px solid ${colors.border} }
  blockquote { margin: 16px 0; padding-left: 12px; border-left: 3px solid ${colors.border}; color: ${colors.textSecondary} }
  code, pre { border-radius: 6px; background: ${colors.surface}; font-family: 'IBM Plex Mono', Menlo, monospace }
  code { padding: 1px 4px; font-size: 13px }
  pre { padding: 12px; overflow-x: auto }
  </style></head><body><main>${body}</main></body></html>`
