/*
 * Lets the user choose a theme mode and switch the colourblind colours. Both choices are stored
 * through setters of the theme module, and a change of colours then goes through `restart`, which
 * locks the controls and shows a spinner until the app comes back. Each mode is a radio row with a
 * small preview painted in the palette it would use.
 */
import { useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { Switch } from '#/core/inputs/Switch'
import { restartApp } from '#/core/platform/restart'
import { useTranslation } from '#/core/texts/i18n'
import {
  colors,
  isColorblind,
  modeIsDark,
  palettes,
  radius,
  setColorblind,
  setThemeMode,
  spacing,
  THEME_MODES,
  themeMode,
  type,
  type ThemeMode,
} from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label } from '#/core/ui/text'
import { AccountPage } from '#/features/account/AccountPage'
import { themeNames } from '#/features/account/themeNames'
import { Swatch } from './Swatch'

/** Colours are fixed while the app runs, so a choice that changes them restarts it. */
export function AppearanceScreen() {
  const { t } = useTranslation()
  // Held as state so that the mark moves to the pressed row at once, even when no restart follows.
  const [selected, setSelected] = useState(themeMode)
  const [restarting, setRestarting] = useState(false)
  // `restarting` is reset only when the restart fails, which makes the controls usable again; on
  // success the app starts anew and the flag goes with it.
  const restart = (reason: string) => {
    setRestarting(true)
    // When the restart fails, the choice still applies from the next start on.
    restartApp(reason).catch(() => setRestarting(false))
  }
  return (
    <AccountPage title={t('account.appearance.title')}>
      <RadioGroup style={styles.modes}>
        {THEME_MODES.map((mode) => (
          <ModeRow
            key={mode}
            mode={mode}
            selected={mode === selected}
            disabled={restarting}
            onPress={() => {
              setSelected(mode)
              // Restarts only when `setThemeMode` answers that it is needed. The choice has been
              // handed over by then, so the next start can read it.
              if (setThemeMode(mode)) restart('Theme changed')
            }}
          />
        ))}
      </RadioGroup>
      <Card style={styles.colorblind}>
        <View style={styles.words}>
          <Body style={styles.name}>{t('account.appearance.colorblind')}</Body>
          <Label style={styles.description}>{t('account.appearance.colorblindDesc')}</Label>
        </View>
        <Switch
          label={t('account.appearance.colorblind')}
          on={isColorblind}
          disabled={restarting}
          onChange={(on) => {
            // The setting has to be stored before the restart, which ends the running app. Unlike
            // a theme mode, any change here restarts.
            setColorblind(on)
            restart('Colorblind mode changed')
          }}
        />
      </Card>
      {restarting ? (
        <Row style={styles.applying}>
          <ActivityIndicator aria-hidden size="small" color={colors.green} />
          <Label>{t('account.appearance.applying')}</Label>
        </Row>
      ) : (
        <Label style={styles.note}>{t('account.appearance.note')}</Label>
      )}
    </AccountPage>
  )
}

/**
 * The row doesn't know how a choice is stored: `onPress` takes no argument, and the parent binds
 * the mode to it.
 */
interface ModeRowProps {
  mode: ThemeMode
  selected: boolean
  disabled: boolean
  onPress: () => void
}

/**
 * One selectable mode. `selected` shows in the background, the bold name and the filled ring, and
 * `aria-checked` tells screen readers the same.
 */
function ModeRow({ mode, selected, disabled, onPress }: ModeRowProps) {
  const { t } = useTranslation()
  // Also the accessible name of the row, so a screen reader announces the mode without its
  // description.
  const name = t(themeNames[mode])
  return (
    <PressableRow
      role="radio"
      aria-checked={selected}
      aria-label={name}
      disabled={disabled}
      onPress={onPress}
      style={[styles.mode, selected && styles.selected]}
      lit={colors.hover}
    >
      <Swatch palette={palettes[modeIsDark(mode) ? 'dark' : 'light']} />
      <View style={styles.words}>
        <Body style={selected && styles.name}>{name}</Body>
        <Label style={styles.description}>{t(`account.appearance.${mode}Desc`)}</Label>
      </View>
      <View style={[styles.ring, selected && styles.chosenRing]}>
        {selected && <View style={styles.dot} />}
      </View>
    </PressableRow>
  )
}

/**
 * `overflow: 'hidden'` on the group clips the tinted background of a selected first or last row to
 * the rounded corners. The ring is 22 wide with a border of 2, so the dot of 10 has (22 - 4 - 10)
 * / 2 = 4 free on each side.
 */
const styles = StyleSheet.create({
  modes: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.card,
  },
  mode: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, padding: spacing.lg },
  selected: { backgroundColor: colors.greenMuted },
  words: { flex: 1, minWidth: 0, gap: 4 },
  name: { fontFamily: type.sansBold },
  description: { lineHeight: 17, letterSpacing: 0 },
  ring: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 2,
    borderColor: colors.textMuted,
  },
  chosenRing: { borderColor: colors.green },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: colors.green },
  colorblind: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  applying: { justifyContent: 'center', gap: spacing.sm },
  note: { textAlign: 'center', paddingHorizontal: spacing.lg },
})
