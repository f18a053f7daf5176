import { asRecord, parseJson } from '#/core/answers/readAnswer'

/** Parameters that may hold a secret are never shown, even if the author has published them. */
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
