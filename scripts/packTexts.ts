import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import path from 'node:path'

/**
 * Writes the English texts of the first screen into a table of their own: a browser draws it before the other 3,500
 * have arrived. Run it after the first screen got a new text; the check of the texts tells.
 *
 *   node scripts/packTexts.ts [--check]
 */
const packed = 'core/texts/firstEnglish.json'

type Table = { [key: string]: unknown }
const english = JSON.parse(readFileSync('translations/en.json', 'utf8')) as Table

/** Everything that the first file of the browser's bundle is made of. */
function sourcesOf(entry: string): Set<string> {
  const seen = new Set<string>()
  const visit = (file: string): void => {
    if (seen.has(file)) return
    seen.add(file)
    for (const [, name] of readFileSync(file, 'utf8').matchAll(
      /^(?:import|export) .*?'([.#]\/[^']+|\.\.\/[^']+)'/gms,
    )) {
      const target = name!.startsWith('#/') ? name!.slice(2) : path.join(path.dirname(file), name!)
      const found = ['.web.tsx', '.web.ts', '.tsx', '.ts'].map((end) => target + end).find(existsSync)
      if (found) visit(found)
    }
  }
  visit(entry)
  return seen
}

const first: Table = {}
function take(key: string): void {
  const names = key.split('.')
  const value = names.reduce<unknown>((table, name) => (table as Table | undefined)?.[name], english)
  if (value === undefined) return
  const last = names.pop()!
  let table = first
  for (const name of names) table = (table[name] ??= {}) as Table
  table[last] = value
}
for (const file of [...sourcesOf('index.js')].sort()) {
  // Also the fixed beginning of a key that is put together: `nav.${name}` takes all of nav.
  for (const [, key] of readFileSync(file, 'utf8').matchAll(/['"`](\w+(?:\.[\w-]+)+)(?:['"`]|\.\$\{)/g))
    take(key!)
}

const text = `${JSON.stringify(first, null, 2)}\n`
if (!process.argv.includes('--check')) writeFileSync(packed, text)
else if (readFileSync(packed, 'utf8') !== text) {
  console.error('The texts of the first screen are out of date: node scripts/packTexts.ts')
  process.exit(1)
}
