import { API_BASE } from '#/core/api/config'

/** The address of the user's own logo, which the record names in full or by its path; undefined for none. */
export function pictureAddress(picture: string): string | undefined {
  if (picture === '' || /^[a-z][a-z\d+.-]*:/i.test(picture)) return picture || undefined
  return `${API_BASE}${picture.startsWith('/') ? '' : '/'}${picture}`
}
