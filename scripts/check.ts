import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism, totalmem } from 'node:os'
import path from 'node:path'

/*
 * Every check of the project, in three rounds: what only reads or builds, the tests, the journeys. Tests and journeys
 * run against the app's own timers, so each of the two has the machine to itself.
 */

/** A step may take as long as the machine needs. It hangs when it has written nothing for this long. */
const SILENCE_LIMIT = 15 * 60_000
/** The longest journey needs about a minute. Node 22 holds a whole file of them to this limit. */
const JOURNEY_LIMIT = 10 * 60_000
const JEST_REPORT = '.cache/jest.json'
const cores = availableParallelism()

let passed = 0
let failed = 0
let broken = false

// Each step runs in a process group of its own, so that nothing it started outlives it.
const running = new Set<number>()
const stop = (group: number) => process.kill(-group, 'SIGKILL')
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    running.forEach(stop)
    process.exit(1)
  })
}

async function step(
  name: string,
  command: string[],
  /** What to show of the output when the step fails. */
  summary = (output: string) => output,
): Promise<boolean> {
  const start = performance.now()
  const child = spawn(command[0]!, command.slice(1), { stdio: ['ignore', 'pipe', 'pipe'], detached: true })
  running.add(child.pid!)
  let output = ''
  let hangs = false
  const watch = () =>
    setTimeout(() => {
      hangs = true
      stop(child.pid!)
    }, SILENCE_LIMIT)
  let limit = watch()
  for (const stream of [child.stdout, child.stderr])
    stream.on('data', (data) => {
      output += data
      clearTimeout(limit)
      limit = watch()
    })
  const ok = await new Promise<boolean>((resolve) => child.on('close', (code) => resolve(code === 0)))
  clearTimeout(limit)
  running.delete(child.pid!)
  console.log(`${ok ? '✓' : '✗'} ${name} (${((performance.now() - start) / 1000).toFixed(1)} s)`)
  output = summary(output)
  if (hangs) output += `\nstopped: it wrote nothing for ${SILENCE_LIMIT / 60_000} minutes`
  if (!ok) {
    broken = true
    console.log(output.trim().replace(/^/gm, '    '))
  }
  return ok
}

interface JestReport {
  numPassedTests: number
  numFailedTests: number
  /** Files that broke before their first test. */
  numRuntimeErrorTestSuites: number
  testResults: { name: string; status: string; message: string }[]
}

async function runUnitTests() {
  // A worker takes more than a gigabyte, and a container may have less than its machine.
  const memory = Math.min(totalmem(), process.constrainedMemory() || Infinity)
  const workers = `--maxWorkers=${Math.max(1, Math.min(cores - 1, Math.floor(memory / 2 ** 31)))}`
  rmSync(JEST_REPORT, { force: true })
  const summary = (output: string) => {
    if (!existsSync(JEST_REPORT)) return output
    const report = JSON.parse(readFileSync(JEST_REPORT, 'utf8')) as JestReport
    passed += report.numPassedTests
    failed += report.numFailedTests + report.numRuntimeErrorTestSuites
    const failures = report.testResults.filter((file) => file.status === 'failed')
    return failures.map((file) => `${path.relative('.', file.name)}\n${file.message}`).join('\n')
  }
  // Screens have longer to show something than by hand, since here the whole machine is busy.
  const patiently = ['env', 'TEST_PATIENCE_MS=30000']
  const report = ['--reporters=default', '--json', `--outputFile=${JEST_REPORT}`]
  await step('unit and screen tests', [...patiently, 'jest', '--silent', ...report, workers], summary)
}

async function runJourneys() {
  // Each file of journeys keeps a browser and an exchange busy, and some a second page.
  const concurrency = `--test-concurrency=${Math.max(1, Math.floor(cores / 2))}`
  const summary = (output: string) => {
    const count = (what: string) => Number(new RegExp(`^. ${what} (\\d+)$`, 'm').exec(output)?.[1] ?? 0)
    passed += count('pass')
    failed += count('fail') + count('cancelled')
    return output.slice(Math.max(0, output.indexOf('failing tests:')))
  }
  // A journey that hangs fails, and nothing it left open keeps the run from ending.
  const limits = [`--test-timeout=${JOURNEY_LIMIT}`, '--test-force-exit']
  const journeys = ['node', '--test', '--test-reporter=spec', ...limits, concurrency, 'e2e/*.journey.ts']
  await step('journeys in a browser', journeys, summary)
}

async function checkAndroid() {
  const folder = '.cache/android'
  if (await step('export for Android', ['expo', 'export', '--platform', 'android', '--output-dir', folder]))
    await step('what an Android release holds', ['node', 'scripts/checkRelease.ts', folder])
}

mkdirSync('.cache', { recursive: true })
const exportWeb = ['expo', 'export', '--platform', 'web', '--output-dir', 'dist']
const [isExported] = await Promise.all([
  // Some journeys walk through the developers' pages, which a release does not have.
  step('export for the web', ['env', 'EXPO_PUBLIC_DEV_PAGES=1', ...exportWeb]),
  step('types', ['npm', 'run', 'types']),
  step('lint', ['oxlint']),
  step('format', ['oxfmt', '--check']),
  step('unused code', ['knip']),
  step('texts', ['node', 'scripts/checkTexts.ts']),
  checkAndroid(),
])
await runUnitTests()
if (isExported) await runJourneys()
else console.log('- journeys: not run without the export')
if (broken) console.log('\nSome checks failed: see ✗ above.')
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(broken || failed ? 1 : 0)
