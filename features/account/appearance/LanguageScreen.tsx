/*
 * Lists the languages of the app and switches to the one pressed. The page frame is separate from
 * the list, which tracks two things: the locale being switched to, marked with an ellipsis, and
 * the last one that was switched to, named in a success box. The tick follows the language in use,
 * so a failed switch leaves it where it was.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { LOCALES, RTL_LOCALES, setLocale, useTranslation, type Locale } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { PressableRow } from '#/core/ui/PressableRow'
import { SettingsGroup } from '#/core/ui/SettingsRow'
import { SuccessBox } from '#/core/ui/states'
import { Body, Label, Text } from '#/core/ui/text'
import { AccountPage } from '#/features/account/AccountPage'

/**
 * Each name is written in its own language, so users can find theirs whichever one is on. The
 * `Record` type makes a new locale fail to compile until it has a name here.
 */
const LOCALE_NATIVE_NAMES: Record<Locale, string> = {
  en: 'English',
  zh: '中文',
  it: 'Italiano',
  tr: 'Türkçe',
  ja: '日本語',
  ru: 'Русский',
  de: 'Deutsch',
  es: 'Español',
  pt: 'Português',
  vi: 'Tiếng Việt',
  hi: 'हिन्दी',
  ko: '한국어',
  th: 'ไทย',
  ar: 'العربية',
  he: 'עברית',
}

export function LanguageScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      readsUser={false}
      title={t('account.profile.language')}
      signedOut={t('account.language.loginTitle')}
    >
      <Languages />
    </AccountPage>
  )
}

function Languages() {
  const { t, language } = useTranslation()
  const [switching, setSwitching] = useState<Locale>()
  const [switched, setSwitched] = useState<Locale>()

  async function choose(locale: Locale) {
    // Pressing the language in use does nothing.
    if (locale === language) return
    setSwitching(locale)
    try {
      await setLocale(locale)
      // Runs only when `setLocale` succeeded; a failure skips it, so no success is claimed.
      setSwitched(locale)
    } catch {
      // Needs no message: the list shows which language is on.
    }
    // Clears the mark only if it still belongs to this call. If German is pressed and then
    // Spanish, the end of the German switch leaves the ellipsis at Spanish.
    setSwitching((now) => (now === locale ? undefined : now))
  }
  return (
    <>
      <SettingsGroup>
        {LOCALES.map((locale) => {
          // The ellipsis takes precedence over the tick, so a row shows one mark at most.
          const current = locale === language
          return (
            <PressableRow
              key={locale}
              role="radio"
              aria-checked={current}
              onPress={() => void choose(locale)}
              style={styles.row}
              lit={colors.hover}
            >
              <Body style={[styles.name, current && styles.current]}>{LOCALE_NATIVE_NAMES[locale]}</Body>
              {RTL_LOCALES.has(locale) && <Label>{t('account.language.rtlTag')}</Label>}
              <Text aria-hidden style={styles.mark}>
                {locale === switching ? '…' : current ? '✓' : ''}
              </Text>
            </PressableRow>
          )
        })}
      </SettingsGroup>
      {switched && (
        <SuccessBox text={t('account.language.switched', { name: LOCALE_NATIVE_NAMES[switched] })} />
      )}
      <Label style={styles.note}>{t('account.language.rtlNote')}</Label>
    </>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 50,
    paddingHorizontal: spacing.lg,
  },
  name: { flex: 1, fontSize: 15 },
  current: { fontFamily: type.sansBold },
  mark: { width: 20, color: colors.green, fontSize: 16, textAlign: 'center' },
  note: { textAlign: 'center', paddingHorizontal: spacing.lg },
})
