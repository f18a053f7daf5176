import { WebPage } from '#/core/platform/WebPage'
import { colors } from '#/core/theme/theme'

/** What the exchange has written as a web page. Nothing in it runs; its links open in the same place. */
export const ServerPage = ({ title, html }: { title: string; html: string }) => (
  <WebPage scrolls label={title} html={html} mayOpen={anywhere} background={colors.bg} />
)
const anywhere = () => true
