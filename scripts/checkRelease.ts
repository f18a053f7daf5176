import { execFileSync } from 'node:child_process'
import { globSync, readFileSync } from 'node:fs'

/** npm exec -c 'node scripts/checkRelease.ts <folder>': checks what an exported Android release holds and may do. */

// Add a permission only for a screen that needs it.
const allowedPermissions = [
  'android.permission.INTERNET',
  'android.permission.ACCESS_NETWORK_STATE',
  'android.permission.VIBRATE',
  'android.permission.USE_BIOMETRIC',
  'android.permission.USE_FINGERPRINT',
  'android.permission.POST_NOTIFICATIONS',
  'android.permission.CAMERA',
]
const secrets = {
  'a private key': /-----BEGIN [A-Z ]*PRIVATE KEY/,
  'a cloud access key': /AKIA[0-9A-Z]{16}|AIza[\w-]{35}/,
  'a service token': /sk_live_\w{10}|gh[pousr]_\w{36}|xox[abpr]-\w{10}/,
  'a session token': /eyJ[\w-]{10,}\.eyJ[\w-]{10,}\./,
  "the simulated exchange's demo account": /Demo1234|demo@norvanta/,
  "a developer's address": /(?:http|ws):\/\/\d+\.\d+\.\d+\.\d/,
}

interface Element {
  $: Record<string, string>
}
interface Manifest {
  application: Element[]
  'uses-permission': Element[]
}

const problems: string[] = []
function expect(holds: boolean, problem: string): void {
  if (!holds) problems.push(problem)
}

const config = execFileSync('expo', ['config', '--type', 'introspect', '--json'], {
  encoding: 'utf8',
  stdio: 'pipe',
})
const { manifest } = (
  JSON.parse(config) as { _internal: { modResults: { android: { manifest: { manifest: Manifest } } } } }
)._internal.modResults.android.manifest
const application = manifest.application[0]!.$
expect(application['android:allowBackup'] === 'false', 'the app may be backed up, with everything it stores')
expect(application['android:usesCleartextTraffic'] !== 'true', 'the app may talk without encryption')

// The manifests of packages are merged into the app's own when it is built.
const asked = new Set(
  globSync('node_modules/{,@*/}*/android/src/main/AndroidManifest.xml').flatMap((file) =>
    Array.from(
      readFileSync(file, 'utf8').matchAll(/<uses-permission[^>]*android:name="([^"]+)"/g),
      (match) => match[1]!,
    ),
  ),
)
for (const { $: permission } of manifest['uses-permission']) {
  const name = permission['android:name']!
  if (permission['tools:node'] === 'remove') asked.delete(name)
  else asked.add(name)
}
for (const name of asked) expect(allowedPermissions.includes(name), `the app asks for ${name}`)

for (const [, name, value] of readFileSync('.env', 'utf8').matchAll(/^(\w+)=(.*)$/gm)) {
  expect(!/^(http|ws):/.test(value!), `${name} in .env is an address without encryption`)
}

const folder = process.argv[2]!
const bundles = globSync(`${folder}/**/*.hbc`)
expect(bundles.length > 0, `there is no bundle in ${folder}`)
expect(!globSync(`${folder}/**/*.map`).length, 'the export holds a source map')
for (const bundle of bundles) {
  const content = readFileSync(bundle, 'latin1')
  for (const [what, pattern] of Object.entries(secrets))
    expect(!pattern.test(content), `the bundle holds ${what}`)
}

for (const problem of problems) console.error(problem)
process.exit(problems.length ? 1 : 0)
