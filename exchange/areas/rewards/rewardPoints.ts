import type { Person } from '../../people.ts'

interface Points {
  earned: number
  spent: number
}

const accounts = new WeakMap<Person, Points>()

/** What a person has earned with tasks and spent in the shop. */
export function pointsOf(person: Person): Points {
  const points = accounts.get(person) ?? { earned: person.newcomer ? 0 : 1250, spent: 0 }
  accounts.set(person, points)
  return points
}
