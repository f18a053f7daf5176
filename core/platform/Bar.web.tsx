import { unstable_createElement } from 'react-native-web'
import type { Bar as NativeBar } from './Bar'

/** Without the press handling and measuring that comes with every view in the browser. */
export const Bar: typeof NativeBar = ({ share, style }) =>
  unstable_createElement('div', { style: [style, { transform: `scaleX(${share})` }] })
