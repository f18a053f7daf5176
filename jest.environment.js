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

    // A cache forgets unused data after minutes. Its timers would keep Jest from ending for as long.
    const timers = new Set()
    for (const start of ['setTimeout', 'setInterval']) {
      const original = this.global[start]
      this.global[start] = (...task) => {
        const timer = original(...task)
        timers.add(timer)
        return timer
      }
    }
    this.timers = timers
  }
  async teardown() {
    await Promise.all(this.opened.map((exchange) => exchange.close()))
    this.timers.forEach(clearTimeout)
    await super.teardown()
  }
}
