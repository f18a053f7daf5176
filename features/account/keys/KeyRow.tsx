/*
 * Draws one API key as a block of a list: label and state, buttons to edit, pause or resume and
 * delete, then the shortened key, its permissions, addresses and creation time. The permission and
 * address texts of the record are split by the functions of apiKeyRules before they are drawn.
 * Toggling and deleting run through useKeyActions, while editing is left to the caller's onEdit.
 * The row holds no copy of the record, so a change shows once the caller passes a new one.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { numericDay } from '#/core/format/time'
import { IconEdit, IconPause, IconPlay, IconTrash } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { CopyEnds } from '#/core/ui/CopyEnds'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Body, Label, Pill, Span, Text } from '#/core/ui/text'
import { fmtMoment } from '#/features/account/accountTime'
import type { ApiKeyRecord } from './apiKeyQueries'
import { isGrantable, listed, parsePerms, shownKey } from './apiKeyRules'
import { useKeyActions } from './useKeyActions'

interface KeyRowProps {
  apiKey: ApiKeyRecord
  onEdit: () => void
}

/**
 * The record is renamed to key, because it has a field apiKey of its own, the text that gets
 * copied. The pill tells the present state and the toggle button what a press will do: an enabled
 * key offers pause in gold, a disabled one play in green.
 */
export function KeyRow({ apiKey: key, onEdit }: KeyRowProps) {
  const { t } = useTranslation()
  // toggling and deleting are separate flags, so each disables only its own button.
  const actions = useKeyActions(key)
  // The buttons show an icon alone, so a screen reader needs words, and the key's label tells the
  // rows apart: for a key "Bot" the label ends in ": Bot".
  const named = (text: string) => `${text}: ${key.label}`
  // An empty list means that the key works from anywhere, which the row says in gold instead of
  // leaving a gap.
  const addresses = listed(key.ipWhitelist)
  return (
    <View style={styles.row}>
      <Row style={styles.head}>
        <Row style={styles.title}>
          <Body numberOfLines={1} style={styles.label}>
            {key.label}
          </Body>
          <Pill
            tone={key.enabled ? 'up' : 'plain'}
            text={t(key.enabled ? 'account.apiKeys.active' : 'account.apiKeys.disabled')}
          />
        </Row>
        <IconButton icon={IconEdit} label={named(t('account.apiKeys.edit'))} onPress={onEdit} />
        <IconButton
          icon={key.enabled ? IconPause : IconPlay}
          color={key.enabled ? colors.gold : colors.green}
          label={named(t(key.enabled ? 'account.apiKeys.disable' : 'nav.activation.ctaEnable'))}
          disabled={actions.toggling}
          onPress={actions.toggle}
        />
        <IconButton
          icon={IconTrash}
          color={colors.red}
          label={named(t('common.delete'))}
          disabled={actions.deleting}
          onPress={actions.confirmDelete}
        />
      </Row>
      <CopyEnds text={key.apiKey} shown={shownKey(key.apiKey)} />
      <Permissions names={parsePerms(key.permissions)} />
      <Label numberOfLines={1}>
        {t('account.apiKeys.colIpWhitelist')}:{' '}
        {addresses.length > 0 ? (
          addresses.join(', ')
        ) : (
          <Span style={styles.anywhere}>{t('account.apiKeys.any')}</Span>
        )}
      </Label>
      <Label>
        {t('account.apiKeys.colCreated')}: {fmtMoment(key.createdAt, numericDay)}
      </Label>
    </View>
  )
}

/**
 * Permissions that can still be granted become pills, others are struck through, as a key may
 * carry them from before. Case counts: "Read" gives a pill, "read" does not. Names are not made
 * unique on the way here, so the index serves as React key.
 */
function Permissions({ names }: { names: string[] }) {
  const { t } = useTranslation()
  if (names.length === 0) return <Label>{t('account.apiKeys.noPerms')}</Label>
  return (
    <Row style={styles.permissions}>
      {names.map((name, index) =>
        isGrantable(name) ? (
          <Pill key={index} text={t(`account.apiKeys.permissions.${name.toLowerCase()}`, name)} />
        ) : (
          <View
            key={index}
            role="img"
            aria-label={t('account.apiKeys.permUnavailableTitle')}
            style={styles.gone}
          >
            <Text tight style={styles.goneText}>
              {name === 'Withdraw' ? t('account.apiKeys.permissions.withdrawUnavailable') : name}
            </Text>
          </View>
        ),
      )}
    </Row>
  )
}

interface IconButtonProps {
  /**
   * The type of one icon stands for the others, so what is passed here must take the same props.
   */
  icon: typeof IconEdit
  color?: string
  label: string
  disabled?: boolean
  onPress: () => void
}

/**
 * The icon is renamed to Icon, since JSX takes a lower-case tag for a built-in element.
 */
const IconButton = ({ icon: Icon, color, label, disabled = false, onPress }: IconButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={disabled}
    onPress={onPress}
    style={fades([styles.button, disabled && styles.disabled])}
  >
    <Icon size={18} color={color} />
  </Pressable>
)

/**
 * The title takes the width that the buttons leave, and minWidth 0 lets a long label be cut
 * instead of pushing them out. A button measures 40 by 44 around an icon of 18, to be easy to hit.
 */
const styles = StyleSheet.create({
  row: { gap: 6, paddingVertical: spacing.sm },
  head: { marginEnd: -spacing.md },
  title: { flex: 1, minWidth: 0, gap: spacing.sm },
  label: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
  button: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.4 },
  anywhere: { color: colors.gold },
  permissions: { flexWrap: 'wrap', gap: 6 },
  gone: { paddingHorizontal: 8, paddingVertical: 3, borderRadius: radius.sm, backgroundColor: colors.muted },
  goneText: { color: colors.textSecondary, fontSize: 11, textDecorationLine: 'line-through' },
})
