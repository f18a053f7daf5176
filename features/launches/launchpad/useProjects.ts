import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useClock } from '#/core/ui/useClock'
import { ieoProjectsQuery } from '#/features/launches/ieoQueries'
import { projectStatus, type ProjectStatus } from '#/features/launches/ieoRecords'
import { categoriesOf, noFilters, visibleProjects, type ProjectFilters } from './filterRules'

/** All projects with their status by the clock, and those that the filters show. */
export function useProjects() {
  const query = useQuery(ieoProjectsQuery)
  const { data = [] } = query
  const statuses = useClock((now) => data.map((project) => projectStatus(project, now)).join())
  const projects = data.map((project, place) => ({
    ...project,
    status: statuses.split(',')[place] as ProjectStatus,
  }))

  const [chosen, setChosen] = useState(noFilters)
  const categories = categoriesOf(projects)
  // The last project of the chosen category may be gone.
  const filters = { ...chosen, category: categories.includes(chosen.category) ? chosen.category : 'all' }

  // Cards keep their places until the filters change, whatever begins or ends meanwhile: somebody may be typing in one,
  // or about to press it. What the filters find only later stands below them.
  const [order, setOrder] = useState<number[]>([])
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
      setOrder([])
    },
  }
}
