/*
 * Checks which palette the theme picks from the stored settings and the phone's scheme, and what a
 * change stores. The theme reads the store once, as it loads, so `start` resets the modules and
 * fills the store before it requires the theme. A setting changed later shows in the store, not in
 * the values already exported.
 */
import type * as SecureStore from 'expo-secure-store'

type Phone = { mode?: string; colorblind?: string; scheme?: 'light' | 'dark' | null }

/** The theme as it loads on a phone with these settings. */
function start({ mode, colorblind, scheme = null }: Phone) {
  jest.resetModules()
  const store = require('expo-secure-store') as typeof SecureStore
  if (mode !== undefined) store.setItem('norvanta.themeMode', mode)
  if (colorblind !== undefined) store.setItem('norvanta.colorblind', colorblind)
  // Required after the reset, so that the spy sits on the same `Appearance` that the theme is
  // about to import.
  const { Appearance } = require('react-native') as typeof import('react-native')
  jest.spyOn(Appearance, 'getColorScheme').mockReturnValue(scheme)
  return { store, theme: require('./theme') as typeof import('./theme') }
}

// No scheme counts as dark. "Dark" with a capital matches no mode and falls back to "system",
// which here follows the light phone.
test.each<[Phone, string, boolean]>([
  [{}, 'system', true],
  [{ scheme: 'light' }, 'system', false],
  [{ mode: 'Dark', scheme: 'light' }, 'system', false],
  [{ mode: 'dark', scheme: 'light' }, 'dark', true],
  [{ mode: 'light', scheme: 'dark' }, 'light', false],
])('%j starts as %s, dark: %s', (phone, mode, dark) => {
  const { theme } = start(phone)
  expect([theme.themeMode, theme.isDark]).toEqual([mode, dark])
  expect(theme.colors).toEqual(dark ? theme.palettes.dark : theme.palettes.light)
})

test('changed settings are stored, and a changed mode says whether it needs a reload to be seen', () => {
  const { store, theme } = start({ scheme: 'dark' })
  // The mode was "system" on a dark phone, so "dark" changes nothing that can be seen.
  expect(theme.setThemeMode('dark')).toBe(false)
  expect(theme.setThemeMode('light')).toBe(true)
  theme.setColorblind(true)
  expect([store.getItem('norvanta.themeMode'), store.getItem('norvanta.colorblind')]).toEqual(['light', '1'])
  expect([theme.themeMode, theme.isColorblind]).toEqual(['system', false])
})

test('for colour-blind eyes only "down" changes', () => {
  const { colors, palettes } = start({ mode: 'light', colorblind: '1' }).theme
  expect(colors).toEqual({ ...palettes.light, red: '#b45309', redMuted: 'rgba(180, 83, 9, 0.14)' })
  // The colours are a new object, so the shared palette must keep its own red.
  expect(palettes.light.red).toBe('#e0364b')
})

test('a store that throws stops neither the start nor a change', () => {
  const { store } = start({})
  jest.resetModules()
  // `doMock` isn't hoisted as `jest.mock` is, so it may use `store`. It acts on modules required
  // after it, hence the reset before.
  jest.doMock('expo-secure-store', () => ({
    ...store,
    getItem: () => {
      throw new Error('locked')
    },
    setItem: () => {
      throw new Error('locked')
    },
  }))
  // The theme reads both settings while it loads, so an error let through would already throw
  // here.
  const theme = require('./theme') as typeof import('./theme')
  expect([theme.themeMode, theme.isColorblind]).toEqual(['system', false])
  expect(theme.setThemeMode('light')).toBe(true)
})
