/** Vector drawing. Import it from here: in the browser a twin of a few lines does the work of the library. */
export {
  Circle,
  Defs,
  G,
  LinearGradient,
  Path,
  Pattern,
  RadialGradient,
  Rect,
  Stop,
  Svg,
} from 'react-native-svg'
