// A component or hook that React Compiler can't take fails the build: skipped in silence, it would render too often.
module.exports = {
  presets: [['babel-preset-expo', { 'react-compiler': { panicThreshold: 'all_errors' } }]],
}
