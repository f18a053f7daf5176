import { firstPresent, needList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { withoutRepeats } from './withoutRepeats'

export const FULL_PAGE = 50
/** More than anybody has: an exchange that always finds another page is not asked for ever. */
const MOST_PAGES = 20

/** The rows of all pages, for what must be complete, such as the user's open orders. `ask` takes pages from 1. */
export async function everyRow(ask: (pageNo: number) => Promise<unknown>): Promise<ServerRecord[]> {
  let rows: ServerRecord[] = []
  for (let pageNo = 1; pageNo <= MOST_PAGES; pageNo++) {
    const page = needList(await ask(pageNo))
    const known = rows.length
    rows = withoutRepeats([...rows, ...page], (row) => readText(firstPresent(row, 'id', 'orderId')))
    // Past the end, an exchange may answer with its last page again.
    if (page.length < FULL_PAGE || rows.length === known) break
  }
  return rows
}
