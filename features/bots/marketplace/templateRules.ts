import { asRecord, parseJson } from '#/core/answers/readAnswer'

/** Whatever might open an account to others is not shown, even if somebody has put it there. */
const SECRET = /secret|key|token|password/i

/** The parameters of a template, in its own order. */
export function paramRows(paramsJson: string | null | undefined): { name: string; value: string }[] {
  const params = parseJson(paramsJson ?? '')
  if (Array.isArray(params)) return []
  return Object.entries(asRecord(params))
    .filter(([name]) => !SECRET.test(name))
    .map(([name, value]) => ({
      name,
      value:
        value === null ? '--' : typeof value === 'object' ? JSON.stringify(value) : String(value as unknown),
    }))
}
