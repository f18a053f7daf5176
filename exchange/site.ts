import type { FastifyReply, FastifyRequest } from 'fastify'
import { readFile } from 'node:fs/promises'
import http from 'node:http'
import { connect } from 'node:net'
import path from 'node:path'
import type { Exchange } from './exchange.ts'

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.css': 'text/css',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
}

/** Serves the exported app beside the exchange, on the same address. Every unknown path is a screen of the app. */
export function serveExport(exchange: Exchange, folder: string): void {
  const root = path.resolve(folder)
  const page = path.join(root, 'index.html')
  exchange.http.setNotFoundHandler(async (request, reply) => {
    if (request.method !== 'GET')
      return reply.code(404).send({ code: 404, message: `no ${request.method} ${request.url}`, data: null })
    const file = path.join(root, decodeURIComponent(new URL(request.url, 'http://exchange').pathname))
    const type = types[path.extname(file)]
    const wanted = file.startsWith(root + path.sep) && type ? file : page
    const body = await readFile(wanted).catch(() => undefined)
    if (!body) return reply.code(404).send()
    if (wanted !== page && request.url.startsWith('/_expo/'))
      reply.header('cache-control', 'max-age=31536000, immutable')
    return reply.type(type && wanted === file ? type : types['.html']!).send(body)
  })
}

/** Hands everything that is not the exchange's to the bundler, live reload included. */
export function serveBundler(exchange: Exchange, port: number): void {
  const forward = (request: FastifyRequest, reply: FastifyReply) => {
    reply.hijack()
    const headers = { ...request.headers, host: `localhost:${port}` }
    const onward = http.request({ port, path: request.url, method: request.method, headers }, (answer) => {
      reply.raw.writeHead(answer.statusCode ?? 502, answer.headers)
      answer.pipe(reply.raw)
    })
    onward.on('error', () =>
      reply.raw.writeHead(502).end('The bundler is not running (yet). Reload in a moment.'),
    )
    onward.end(request.body ? JSON.stringify(request.body) : undefined)
  }
  exchange.http.setNotFoundHandler(forward)
  exchange.http.server.on('upgrade', (request, socket, head) => {
    if (!/^\/(hot|message|expo-dev-plugins)/.test(request.url ?? '')) return
    const onward = connect(port, 'localhost', () => {
      const headers = Object.entries({
        ...request.headers,
        host: `localhost:${port}`,
        origin: `http://localhost:${port}`,
      })
      onward.write(
        `GET ${request.url} HTTP/1.1\r\n${headers.map(([name, value]) => `${name}: ${String(value)}`).join('\r\n')}\r\n\r\n`,
      )
      onward.write(head)
      onward.pipe(socket).pipe(onward)
    })
    onward.on('error', () => socket.destroy())
    socket.on('error', () => onward.destroy())
  })
}
