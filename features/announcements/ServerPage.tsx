import { colors } from '#/core/theme/theme'
import { WebPage } from '#/core/ui/WebPage'

/** A web page written by the exchange. Its scripts don't run, and its https links open in the same place. */
export const ServerPage = ({ title, html }: { title: string; html: string }) => (
  <WebPage scrolls label={title} html={html} mayOpen={anywhere} background={colors.bg} />
)
const anywhere = () => true
