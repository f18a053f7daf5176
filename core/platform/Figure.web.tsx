import { StyleSheet } from 'react-native'
import type { Figure as NativeFigure } from './Figure'
import { looksOver } from './webLooks'

/** Without the press handling and measuring that comes with every text in the browser: it costs more than the text. */
export const Figure: typeof NativeFigure = ({ children, style, inline = false }) =>
  inline ? <span {...look(style)}>{children}</span> : <div {...look(style)}>{children}</div>

const styles = StyleSheet.create({ line: { textAlign: 'start', whiteSpace: 'nowrap' } as object })
const look = looksOver(styles.line)
