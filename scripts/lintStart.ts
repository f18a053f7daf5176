import { readFileSync } from 'node:fs'
import path from 'node:path'

interface Context {
  filename: string
  report: (problem: { node: object; message: string }) => void
}

const project = path.join(import.meta.dirname, '..')
/** These name every module that runs at the start. */
const atStart = ['index.js', 'core/shell/preparation.ts']
  .map((file) => readFileSync(path.join(project, file), 'utf8'))
  .join()
const LISTENER =
  'Program > ExpressionStatement > CallExpression[callee.property.name=/^(add\\w*Listener|subscribe)$/]'
const message = 'begins when this module is first used: import it in core/shell/preparation'

/** A rule for oxlint. Tests run every module at once, so nothing else would notice a listener that comes too late. */
export default {
  meta: { name: 'start' },
  rules: {
    'listens-in-time': {
      create: (context: Context) => ({
        [LISTENER](node: object) {
          const name = path.relative(project, context.filename).replace(/\.tsx?$/, '')
          if (!atStart.includes(`/${name}'`)) context.report({ node, message })
        },
      }),
    },
  },
}
