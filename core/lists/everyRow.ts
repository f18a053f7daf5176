import { firstPresent, needList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { withoutRepeats } from './withoutRepeats'

export const FULL_PAGE = 50
/** More than anybody has. Without a limit, an exchange that repeats its pages would be asked for ever. */
const MOST_PAGES = 20

/** The rows of all pages, for what must be complete, such as the user's open orders. `ask` takes pages from 1. */
export async function everyRow(ask: (pageNo: number) => Promise<unknown>): Promise<ServerRecord[]> {
  const rows: ServerRecord[] = []
  for (let pageNo = 1; pageNo <= MOST_PAGES; pageNo++) {
    const page = needList(await ask(pageNo))
    rows.push(...page)
    if (page.length < FULL_PAGE) break
  }
  return withoutRepeats(rows, (row) => readText(firstPresent(row, 'id', 'orderId')))
}
