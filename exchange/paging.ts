interface Paging {
  /** Counts from 1. */
  pageNo?: string | undefined
  pageSize?: string | undefined
}

/** The rows that a request asks for. */
export function pageOf<Row>(rows: readonly Row[], { pageNo = '1', pageSize }: Paging): Row[] {
  const end = Number(pageNo) * Number(pageSize)
  return rows.slice(end - Number(pageSize), end)
}
