import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ieoProjectsQuery } from '#/features/launches/ieoQueries'
import { categoriesOf, noFilters, visibleProjects, type ProjectFilters } from './filterRules'

/** All projects, and those that the filters show. */
export function useProjects() {
  const query = useQuery(ieoProjectsQuery)
  const { data: projects = [] } = query
  const [chosen, setChosen] = useState(noFilters)
  const categories = categoriesOf(projects)
  // The last project of the chosen category may be gone.
  const filters = { ...chosen, category: categories.includes(chosen.category) ? chosen.category : 'all' }

  // Cards keep their places when the list is read again by itself: somebody may be typing in one, or about to press it.
  // What the filters find only later stands below them.
  const [order, setOrder] = useState<number[]>([])
  const sortAnew = () => setOrder([])
  const later = visibleProjects(projects, filters).filter(({ id }) => !order.includes(id))
  if (later.length > 0) setOrder([...order, ...later.map(({ id }) => id)])

  return {
    query,
    projects,
    shown: order.flatMap((id) => projects.find((project) => project.id === id) ?? []),
    categories,
    filters,
    choose(next: ProjectFilters) {
      setChosen(next)
      sortAnew()
    },
    sortAnew,
  }
}
