/** Vector drawing. Import it from here: in the browser a twin of a few lines does the work of the library. */
export {
  Circle,
  Defs,
  G,
  Line,
  LinearGradient,
  Path,
  Pattern,
  Polyline,
  RadialGradient,
  Rect,
  Stop,
  Svg,
} from 'react-native-svg'
