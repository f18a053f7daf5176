/**
 * All that is wrong, one below the other. A warning that an outcome is not known stays for long, so with `a || b` it would
 * hide a newer error, or be hidden by one.
 */
export const allProblems = (...problems: (string | false | undefined)[]): string =>
  problems.filter(Boolean).join('\n')
