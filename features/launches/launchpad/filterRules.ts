/*
 * Decides which launchpad projects are shown, in what order, and which categories are offered. The
 * functions keep no state: useProjects passes them the project list and the chosen filters.
 * noFilters is both the starting choice and the measure by which isFiltered tells whether anything
 * was changed.
 */
import { readAmount } from '#/core/format/amount'
import { fold } from '#/core/format/text'
import type { IeoProject, ProjectStatus } from '#/features/launches/ieoRecords'

export type Sort = 'default' | 'date' | 'price' | 'progress'

export interface ProjectFilters {
  status: ProjectStatus | 'all'
  search: string
  category: string
  sort: Sort
  /**
   * Both bounds are kept as typed, and visibleProjects reads them as numbers.
   */
  minPrice: string
  maxPrice: string
}
export const noFilters: ProjectFilters = {
  status: 'all',
  search: '',
  category: 'all',
  sort: 'default',
  minPrice: '',
  maxPrice: '',
}

/**
 * Compares the fields by name with noFilters, so a new field is covered without a change here, as
 * long as its value is a primitive. A changed sort order counts as a filter too, while a search of
 * spaces alone does not.
 */
export const isFiltered = ({ search, ...others }: ProjectFilters): boolean =>
  search.trim() !== '' ||
  Object.entries(others).some(([name, value]) => value !== noFilters[name as keyof ProjectFilters])

/**
 * Projects without a category add no entry, so they are found only under 'all'.
 */
export const categoriesOf = (projects: readonly IeoProject[]): string[] =>
  [...new Set(projects.map(({ category }) => category))]
    .filter(Boolean)
    .sort((one, other) => one.localeCompare(other))

/**
 * The position in this list is the rank: live 0, upcoming 1, ended 2.
 */
const places: ProjectStatus[] = ['live', 'upcoming', 'ended']
/**
 * Date and progress run from high to low, price from low to high. Projects that compare as equal
 * keep the order they came in, because the sort is stable.
 */
const orders: Record<Sort, (one: IeoProject, other: IeoProject) => number> = {
  default: (one, other) => places.indexOf(one.status) - places.indexOf(other.status),
  date: (one, other) => other.createdMs - one.createdMs,
  price: (one, other) => one.price - other.price,
  progress: (one, other) => other.progressPct - one.progressPct,
}

export function visibleProjects(projects: readonly IeoProject[], filters: ProjectFilters): IeoProject[] {
  const { status, category, sort } = filters
  const wanted = fold(filters.search)
  // A text that is no number sets no limit.
  const lowest = readAmount(filters.minPrice)?.toNumber() ?? -Infinity
  // Both bounds are inclusive, so a minimum of 1 and a maximum of 1 still find a price of 1.
  const highest = readAmount(filters.maxPrice)?.toNumber() ?? Infinity
  // The filter makes a new array, so the sort in place leaves the caller's list untouched.
  return projects
    .filter(
      (project) =>
        (status === 'all' || project.status === status) &&
        (category === 'all' || project.category === category) &&
        project.price >= lowest &&
        project.price <= highest &&
        [project.name, project.coin].some((name) => fold(name).includes(wanted)),
    )
    .sort(orders[sort])
}
