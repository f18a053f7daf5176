/** All that is wrong, one below the other: of two things with `a || b` only one would be told. */
export const allProblems = (...problems: (string | false | undefined)[]): string =>
  problems.filter(Boolean).join('\n')
