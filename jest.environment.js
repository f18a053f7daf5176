const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env')

/** Keeps the simulated exchange outside the test's sandbox, where it runs as it does under `npm start`. */
module.exports = class extends ReactNativeEnvironment {
  async setup() {
    await super.setup()
    const opened = []
    this.global.openInProcessExchange = async () => {
      const { openInProcess } = await import('./exchange/inProcess.ts')
      const exchange = await openInProcess()
      opened.push(exchange)
      return exchange
    }
    this.opened = opened
  }
  async teardown() {
    await Promise.all(this.opened.map((exchange) => exchange.close()))
    await super.teardown()
  }
}
