import { spawn } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'

/** Every check of the project, as many at a time as do not depend on one another. */
const TIME_LIMIT = 15 * 60_000
const JEST_REPORT = '.cache/jest.json'
const cores = availableParallelism()

let passed = 0
let failed = 0
let broken = false

async function step(name: string, ...command: string[]): Promise<{ ok: boolean; output: string }> {
  const start = performance.now()
  const child = spawn(command[0]!, command.slice(1), { stdio: ['ignore', 'pipe', 'pipe'], detached: true })
  let output = ''
  child.stdout.on('data', (data) => (output += data))
  child.stderr.on('data', (data) => (output += data))
  let late = false
  const limit = setTimeout(() => {
    late = true
    process.kill(-child.pid!, 'SIGKILL')
  }, TIME_LIMIT)
  const ok = await new Promise<boolean>((resolve) => child.on('close', (code) => resolve(code === 0)))
  clearTimeout(limit)
  console.log(`${ok ? '✓' : '✗'} ${name} (${((performance.now() - start) / 1000).toFixed(1)} s)`)
  if (late) output += `\nstopped: it took longer than ${TIME_LIMIT / 60_000} minutes`
  if (!ok) {
    broken = true
    console.log(output.trim().replace(/^/gm, '    '))
  }
  return { ok, output }
}

async function runUnitTests() {
  rmSync(JEST_REPORT, { force: true })
  await step(
    'unit and screen tests',
    'jest',
    '--silent',
    '--json',
    `--outputFile=${JEST_REPORT}`,
    `--maxWorkers=${Math.max(1, cores - 2)}`,
  )
  try {
    const report = JSON.parse(readFileSync(JEST_REPORT, 'utf8')) as Record<string, number>
    passed += report.numPassedTests!
    failed += report.numFailedTests! + report.numRuntimeErrorTestSuites!
  } catch {
    failed++
  }
}

async function runJourneys() {
  const web = await step('export for the web', 'expo', 'export', '--platform', 'web', '--output-dir', 'dist')
  if (!web.ok) return console.log('- journeys: not run without the export')
  const concurrency = `--test-concurrency=${Math.max(1, cores >> 1)}`
  const { output } = await step(
    'journeys in a browser',
    'node',
    '--test',
    '--test-reporter=tap',
    concurrency,
    'e2e/*.journey.ts',
  )
  const count = (what: string) => Number(new RegExp(`^# ${what} (\\d+)$`, 'm').exec(output)?.[1] ?? 0)
  passed += count('pass')
  failed += count('fail') + count('cancelled')
}

async function checkAndroid() {
  const android = await step(
    'export for Android',
    'expo',
    'export',
    '--platform',
    'android',
    '--output-dir',
    '.cache/android',
  )
  if (android.ok)
    await step('what an Android release holds', 'node', 'scripts/checkRelease.ts', '.cache/android')
}

mkdirSync('.cache', { recursive: true })
await Promise.all([
  step('types', 'tsc'),
  step('lint', 'oxlint'),
  step('format', 'oxfmt', '--check'),
  step('unused code', 'knip'),
  step('texts', 'node', 'scripts/checkTexts.ts'),
  runUnitTests(),
  runJourneys(),
  checkAndroid(),
])
if (broken) console.log('\nSome checks failed: see ✗ above.')
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(broken || failed ? 1 : 0)
