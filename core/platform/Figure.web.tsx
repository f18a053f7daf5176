import { StyleSheet } from 'react-native'
import { unstable_createElement } from 'react-native-web'
import type { Figure as NativeFigure } from './Figure'

/** Without the press handling and measuring that comes with every text in the browser: it costs more than the text. */
export const Figure: typeof NativeFigure = ({ children, style, inline = false }) =>
  unstable_createElement(inline ? 'span' : 'div', { children, style: [styles.line, style] })

const styles = StyleSheet.create({ line: { textAlign: 'start', whiteSpace: 'nowrap' } as object })
