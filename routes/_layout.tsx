export { RootLayout as default } from '#/core/shell/RootLayout'

/** Whatever screen a link opens first, back leads from there to the tabs. */
export const unstable_settings = { anchor: '(tabs)' }
