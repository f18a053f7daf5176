import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import path from 'node:path'

/** Every check of the project, as many at a time as do not depend on one another. */
const TIME_LIMIT = 15 * 60_000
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
  child.stdout.on('data', (data) => (output += data))
  child.stderr.on('data', (data) => (output += data))
  let late = false
  const limit = setTimeout(() => {
    late = true
    stop(child.pid!)
  }, TIME_LIMIT)
  const ok = await new Promise<boolean>((resolve) => child.on('close', (code) => resolve(code === 0)))
  clearTimeout(limit)
  running.delete(child.pid!)
  console.log(`${ok ? '✓' : '✗'} ${name} (${((performance.now() - start) / 1000).toFixed(1)} s)`)
  output = summary(output)
  if (late) output += `\nstopped: it took longer than ${TIME_LIMIT / 60_000} minutes`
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
  const workers = `--maxWorkers=${Math.max(1, cores - 2)}`
  rmSync(JEST_REPORT, { force: true })
  const summary = (output: string) => {
    if (!existsSync(JEST_REPORT)) return output
    const report = JSON.parse(readFileSync(JEST_REPORT, 'utf8')) as JestReport
    passed += report.numPassedTests
    failed += report.numFailedTests + report.numRuntimeErrorTestSuites
    const failures = report.testResults.filter((file) => file.status === 'failed')
    return failures.map((file) => `${path.relative('.', file.name)}\n${file.message}`).join('\n')
  }
  await step(
    'unit and screen tests',
    ['jest', '--silent', '--json', `--outputFile=${JEST_REPORT}`, workers],
    summary,
  )
}

async function runJourneys(others: Promise<unknown>) {
  const exportWeb = ['expo', 'export', '--platform', 'web', '--output-dir', 'dist']
  // Some journeys walk through the developers' pages, which a release does not have.
  if (!(await step('export for the web', ['env', 'EXPO_PUBLIC_DEV_PAGES=1', ...exportWeb]))) {
    console.log('- journeys: not run without the export')
    return
  }
  // A person would not use the app on a phone that is busy with everything else either.
  await others
  // Each has a browser page and an exchange of its own.
  const concurrency = `--test-concurrency=${Math.max(1, cores - 2)}`
  const summary = (output: string) => {
    const count = (what: string) => Number(new RegExp(`^. ${what} (\\d+)$`, 'm').exec(output)?.[1] ?? 0)
    passed += count('pass')
    failed += count('fail') + count('cancelled')
    return output.slice(Math.max(0, output.indexOf('failing tests:')))
  }
  // A journey that hangs fails, and nothing it left open keeps the run from ending.
  const limits = ['--test-timeout=180000', '--test-force-exit']
  const journeys = ['node', '--test', '--test-reporter=spec', ...limits, concurrency, 'e2e/*.journey.ts']
  await step('journeys in a browser', journeys, summary)
}

async function checkAndroid() {
  const folder = '.cache/android'
  if (await step('export for Android', ['expo', 'export', '--platform', 'android', '--output-dir', folder]))
    await step('what an Android release holds', ['node', 'scripts/checkRelease.ts', folder])
}

mkdirSync('.cache', { recursive: true })
const others = Promise.all([
  step('types', ['tsc']),
  step('lint', ['oxlint']),
  step('format', ['oxfmt', '--check']),
  step('unused code', ['knip']),
  step('texts', ['node', 'scripts/checkTexts.ts']),
  runUnitTests(),
  checkAndroid(),
])
await Promise.all([others, runJourneys(others)])
if (broken) console.log('\nSome checks failed: see ✗ above.')
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(broken || failed ? 1 : 0)
