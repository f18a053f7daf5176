/*
 * Runs lookup, filling, the fallback for missing keys and the change of language against the real
 * tables. The language, the loaded tables and the last direction set live in the module, so each
 * step of the last test builds on those before it.
 */
import { I18nManager } from 'react-native'
import * as restart from '#/core/platform/restart'
import { secureStore } from '#/core/platform/secureStore'
import i18n, { ensureLocale, initI18n, missingKeyText, setLocale, storedLocale, type Locale } from './i18n'

// Also looks up what no table has, which wouldn't compile.
const t = (...call: unknown[]): string => Reflect.apply(i18n.t, undefined, call)

beforeAll(() => void initI18n())

test('looks a text up', () => {
  expect(t('auth.forgotPassword.stepVerify', 'Code')).toBe('Verify')
  expect(t('common.done', 'Done')).toBe('Done')
  // The value goes in as it is: a replacer function gives `$1` and `&` no meaning, and a single
  // pass leaves the `{count}` inside it alone.
  expect(t('no.such', 'Close {count} position(s) of {coin}?', { count: 3, coin: '<b>&$1{count}' })).toBe(
    'Close 3 position(s) of <b>&$1{count}?',
  )
  expect(t('no.such', { defaultValue: 'Wait {s}s', s: 5 })).toBe('Wait 5s')
  // Nobody's name adds a paragraph to a question.
  expect(t('no.such', 'Block {name}?', { name: 'Ann\n\nYou are insured\u2028' })).toBe(
    'Block Ann You are insured ?',
  )
  expect(t('common.stopOrderExpiredPair')).toBe('{pair} stop order expired')
  expect([t('common.cancel'), t('common.cancel', 'Other words')]).toEqual(['Cancel', 'Cancel'])
  expect(t('bots.state.RUNNING')).toBe('Running')
  expect(t('account.help.faqs.fees', { returnObjects: true })).toHaveLength(4)
})

test('makes a missing key readable', () => {
  // Empty words, or words that only repeat the key, count as none.
  expect([t('account.devices.activeNow'), t('x.sharePnl', ''), t('x.apiKeys', 'x.apiKeys')]).toEqual([
    'Active Now',
    'Share Pnl',
    'Api Keys',
  ])
  // A gap goes only between a small letter or digit and a capital, so `MF` stays together.
  expect(['a.step1Title', 'coinMFutures', 'a.invalid2FA'].map((key) => missingKeyText(key))).toEqual([
    'Step1 Title',
    'Coin MFutures',
    'Invalid2 FA',
  ])
})

test('speaks another language from now on, and restarts the app only to mirror its layout', async () => {
  const forced = jest.spyOn(I18nManager, 'forceRTL')
  const restarted = jest.spyOn(restart, 'restartApp').mockResolvedValue()
  await setLocale('zh')
  expect([t('account.allowlist.title'), t('account.profile.logoutConfirm')]).toEqual([
    '提币地址白名单',
    'Are you sure you want to log out?',
  ])
  expect(forced).not.toHaveBeenCalled()

  // One failed write: Arabic is spoken, but `zh` stays stored, so the direction must not turn.
  jest.spyOn(secureStore, 'write').mockRejectedValueOnce(new Error('locked'))
  await setLocale('ar')
  expect([i18n.language, storedLocale()]).toEqual(['ar', 'zh'])
  expect(forced).not.toHaveBeenCalled()
  expect(restarted).not.toHaveBeenCalled()

  await setLocale('ar')
  expect(storedLocale()).toBe('ar')
  // Hebrew runs the same way as Arabic, so only `ar` and `en` turn the layout.
  await setLocale('he')
  await setLocale('en')
  expect(forced.mock.calls).toEqual([[true], [false]])
  expect(restarted).toHaveBeenCalledTimes(2)

  await expect(setLocale('xx' as Locale)).rejects.toThrow('xx')
  expect([i18n.language, storedLocale()]).toEqual(['en', 'en'])
  // Loading a table doesn't switch to it, and `initI18n` heeds only its first call.
  await ensureLocale('de')
  expect(initI18n('de').language).toBe('en')
  await secureStore.write('norvanta.locale', 'klingon')
  expect(storedLocale()).toBe('en')
})
