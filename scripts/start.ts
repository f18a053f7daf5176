import { spawn, type ChildProcess } from 'node:child_process'
import { createServer } from 'node:net'
import { createInterface } from 'node:readline'

/** The bundler and, in front of it, the simulated exchange: one address for both. */
const port = Number(process.env.PORT ?? 4000)
const children: ChildProcess[] = []

function end(code: number): never {
  for (const child of children) child.kill()
  process.exit(code)
}
process.on('SIGINT', () => end(0))
process.on('SIGTERM', () => end(0))

/** The port itself when it is free; 0 asks for any free one. */
function findFree(wanted: number): Promise<number | undefined> {
  return new Promise((resolve) => {
    const server = createServer()
    server.on('error', () => resolve(undefined))
    server.listen(wanted, () => {
      const address = server.address()
      server.close(() => resolve(typeof address === 'object' ? address?.port : undefined))
    })
  })
}

function run(...args: string[]): ChildProcess {
  const child = spawn(process.execPath, args, { stdio: ['ignore', 'pipe', 'pipe'] })
  children.push(child)
  return child
}

if (!(await findFree(port))) {
  console.error(`Port ${port} is in use. Choose another one: PORT=${port + 1} bin/start`)
  process.exit(1)
}
const bundlerPort = (await findFree(8081)) ?? (await findFree(0)) ?? 8082
console.log('Starting the bundler...')
const bundler = run('node_modules/.bin/expo', 'start', '--port', String(bundlerPort))
// The bundler's own address would only mislead: without the exchange in front, the app finds no server. So what the
// bundler says while starting is shown only when it fails to start.
let opening: string[] | undefined = []
const greeting = /^$|^Waiting on|^Logs for your project|Download the React DevTools/
for (const stream of [bundler.stdout!, bundler.stderr!]) {
  createInterface({ input: stream }).on('line', (line) => {
    if (opening) opening.push(line)
    else if (!greeting.test(line)) console.log(line)
  })
}
bundler.on('exit', (code) => {
  for (const line of opening ?? []) console.error(line)
  console.error('The bundler has ended.')
  end(code ?? 1)
})

const deadline = Date.now() + 120_000
const isUp = () =>
  fetch(`http://localhost:${bundlerPort}/status`).then(
    (answer) => answer.ok,
    () => false,
  )
while (!(await isUp())) {
  if (Date.now() > deadline) {
    console.error('The bundler did not start within two minutes.')
    end(1)
  }
  await new Promise((resolve) => setTimeout(resolve, 200))
}
opening = undefined
// On a small machine this takes minutes, in which the address would show an empty page.
console.log('Building the app...')
const home = `http://localhost:${bundlerPort}/`
const read = (address: string) => fetch(address).then((answer) => answer.text())
try {
  const script = /<script src="([^"]+)/.exec(await read(home))?.[1]
  if (script) await read(new URL(script, home).href)
} catch {
  // The page will ask again, and the bundler tells what is wrong.
}
const exchange = run('exchange/start.ts', '--port', String(port), '--bundler', String(bundlerPort))
exchange.stdout!.pipe(process.stdout)
exchange.stderr!.pipe(process.stderr)
exchange.on('exit', (code) => end(code ?? 1))
