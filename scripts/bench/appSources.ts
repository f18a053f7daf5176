import { existsSync } from 'node:fs'
import { registerHooks } from 'node:module'

/** Lets Node run the app's own modules, which name each other without an ending and from the repository's root. */
const root = new URL('../../', import.meta.url).href

registerHooks({
  resolve(name, context, next) {
    if (!/^(?:\.{1,2}|#)\//.test(name)) return next(name, context)
    const url = name.startsWith('#/') ? root + name.slice(2) : new URL(name, context.parentURL).href
    return next(existsSync(new URL(`${url}.ts`)) ? `${url}.ts` : name, context)
  },
})
