import { readdirSync } from 'node:fs'

/** npm run bench [name]: all measurements in this folder (`*.bench.ts`), or those whose name begins so. */
const wanted = process.argv[2] ?? ''
const all = readdirSync(import.meta.dirname).filter((file) => file.endsWith('.bench.ts'))
const exact = all.filter((file) => file === `${wanted}.bench.ts`)
const names = exact.length ? exact : all.filter((file) => file.startsWith(wanted))
if (!names.length) throw new Error(`No measurement is called "${wanted}"`)
for (const name of names) {
  const { default: measure } = (await import(`./${name}`)) as { default: () => Promise<unknown> }
  await measure()
}
// A browser or a socket that a measurement forgot shall not keep the terminal busy.
process.exit()
