// Tests run on a phone that holds no passkeys, unless they bring their own.
export const isSupported = (): boolean => false
export const create = (): Promise<never> => Promise.reject(new Error('NotSupported'))
export const get = create
