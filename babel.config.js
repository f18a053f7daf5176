module.exports = {
  presets: ['babel-preset-expo'],
  overrides: [
    {
      // A browser runs a component of React Native when it is first used, instead of all of them at the start.
      test: (file) => /react-native-web.dist.index\.js$/.test(file),
      plugins: [['@babel/plugin-transform-modules-commonjs', { lazy: () => true }]],
    },
  ],
}
