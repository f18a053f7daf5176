import { readFile, writeFile } from 'node:fs/promises'
import { stripTypeScriptTypes } from 'node:module'

/**
 * Writes what runs inside the chart's web view into one text that the app carries along, so that the chart never
 * waits for the network. Run it after a change to inside.ts or a new version of the charting library, or a test fails.
 *
 *   npm exec -c 'node scripts/packChart.ts [--check]'
 */
const page = new URL('../market-data/chart-page/', import.meta.url)
const packed = new URL('packed.json', page)

const library = new URL(
  '../node_modules/lightweight-charts/dist/lightweight-charts.standalone.production.js',
  import.meta.url,
)
const inside = stripTypeScriptTypes(await readFile(new URL('inside.ts', page), 'utf8'))
const text = `${JSON.stringify(
  {
    library: await readFile(library, 'utf8'),
    // Neither comments nor the blanks that types leave behind are of use to a phone.
    inside: inside.replace(/^\s*(\/\/|\/?\*).*$/gm, '').replace(/\s*\n\s*/g, '\n'),
  },
  null,
  2,
)}\n`

if (!process.argv.includes('--check')) await writeFile(packed, text)
else if ((await readFile(packed, 'utf8')) !== text) {
  console.error("The packed chart is out of date: npm exec -c 'node scripts/packChart.ts'")
  process.exit(1)
}
