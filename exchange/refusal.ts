export class Refusal extends Error {
  code: number
  data: unknown
  status: number
  constructor(code: number, message: string, data: unknown, status: number) {
    super(message)
    this.code = code
    this.data = data
    this.status = status
  }
}
/** `throw refuse(500, 'Insufficient balance')` answers that envelope, with HTTP 200 unless told otherwise. */
export const refuse = (code: number, message: string, data: unknown = null, status = 200) =>
  new Refusal(code, message, data, status)
