const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env')

/**
 * Keeps the simulated exchange outside the test's sandbox, where it runs as it does under `npm start`. The clocks of both
 * begin at the usual time.
 */
module.exports = class extends ReactNativeEnvironment {
  async setup() {
    await super.setup()
    const { USUAL_TIME } = await import('./exchange/times.ts')
    const ahead = Date.parse(USUAL_TIME) - Date.now()
    const now = () => Date.now() + ahead
    const { Date: MachineDate } = this.global
    MachineDate.now = now
    this.global.Date = new Proxy(MachineDate, {
      construct: (_, parts, type) => Reflect.construct(MachineDate, parts.length ? parts : [now()], type),
    })
    // A clock that a test stops would begin with the machine's time.
    const { fakeTimersModern } = this
    const stopClock = fakeTimersModern.useFakeTimers.bind(fakeTimersModern)
    fakeTimersModern.useFakeTimers = (options) => stopClock({ now: now(), ...options })

    const opened = []
    this.global.openInProcessExchange = async () => {
      const { openInProcess } = await import('./exchange/inProcess.ts')
      const exchange = await openInProcess(now)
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
