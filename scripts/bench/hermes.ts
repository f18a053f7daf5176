import { execFileSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import path from 'node:path'

const root = path.join(import.meta.dirname, '../..')
const require = createRequire(import.meta.url)
const babel = require('@babel/core') as typeof import('@babel/core')

/**
 * Runs a script of this folder as it would on a phone: on Hermes, an older one than the app's, so that only ratios say
 * something. Hermes takes no modules and this one neither classes nor `\p{…}`, so everything is translated into one
 * script first. Returns what it prints, of several runs.
 */
export function runOnHermes<Answer>(entry: string, times = 7): Answer[] {
  const folder = mkdtempSync(path.join(tmpdir(), 'hermes-'))
  const script = path.join(folder, 'bundle.js')
  writeFileSync(script, bundle(`scripts/bench/${entry}`))
  const hermes = path.join(require.resolve('hermes-engine-cli/package.json'), '../linux64-bin/hermes')
  const runs = Array.from({ length: times }, () => {
    const answer = execFileSync(hermes, ['-O', '-w', script], { encoding: 'utf8' })
    return JSON.parse(answer) as Answer
  })
  rmSync(folder, { recursive: true })
  return runs
}

function bundle(entry: string): string {
  const modules = new Map<string, string>()
  const add = (file: string): void => {
    if (modules.has(file)) return
    modules.set(file, '')
    const translate = (code: string, options: object) =>
      babel.transformSync(code, { filename: file, cwd: root, babelrc: false, configFile: false, ...options })!
        .code!
    const plain = translate(readFileSync(file, 'utf8'), {
      presets: ['babel-preset-expo'],
      caller: { name: 'metro', platform: 'android', engine: 'hermes' },
    })
    const code = translate(plain, {
      plugins: [
        '@babel/plugin-transform-class-properties',
        '@babel/plugin-transform-classes',
        '@babel/plugin-transform-unicode-regex',
      ],
    })
    const own = code.replace(/require\("([^"]+)"\)/g, (_call, name: string) => {
      const found = resolve(name, file)
      add(found)
      return `require(${JSON.stringify(found)})`
    })
    modules.set(file, own)
  }
  const start = path.join(root, entry)
  add(start)
  const bodies = [...modules].map(
    ([file, code]) => `${JSON.stringify(file)}: function (module, exports, require) {\n${code}\n}`,
  )
  return `var modules = {${bodies.join(',\n')}}, loaded = {};
function load(name) {
  if (!loaded[name]) modules[name](loaded[name] = { exports: {} }, loaded[name].exports, load);
  return loaded[name].exports;
}
load(${JSON.stringify(start)});`
}

function resolve(name: string, from: string): string {
  if (name.startsWith('#/')) return path.join(root, `${name.slice(2)}.ts`)
  if (name.startsWith('.') && from.endsWith('.ts')) return path.join(path.dirname(from), `${name}.ts`)
  return createRequire(from).resolve(name)
}
