/*
 * Ties the shared paging rule to the page size that `fetchTraders` requests, so that both mean the
 * same by a full page.
 */
import { nextPage as pageAfter, type CountedPage } from '#/core/lists/nextPage'

export const PAGE_SIZE = 20

export const nextPage = (pages: readonly CountedPage<unknown>[]): number | undefined =>
  pageAfter(pages, PAGE_SIZE)
