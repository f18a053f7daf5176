/*
 * Draws one sub-account as a card: its name and id, buttons to transfer and to switch, a toggle
 * for each right, and links for the remaining actions. The card keeps no state of its own. Presses
 * go to the shared form, and what is shown comes back through the sub and form props. A removed
 * account gets a faded card without any actions.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, isDark, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Text } from '#/core/ui/text'
import { isFrozen, SUB_RIGHTS, type SubAccount } from './subRules'
import type { SubAccountsForm } from './useSubAccounts'

/** Sky blue for frozen accounts, readable in both palettes. */
const ICE = isDark ? '#38bdf8' : '#0369a1'

interface SubAccountCardProps {
  sub: SubAccount
  name: string
  /**
   * The same form serves all cards, so its busy flag locks the actions of the others as well while
   * one request runs.
   */
  form: SubAccountsForm
}

/**
 * The removed case returns early, after the only hook, so the hook order stays the same when an
 * account becomes removed while its card is on screen.
 */
export function SubAccountCard({ sub, name, form }: SubAccountCardProps) {
  const { t } = useTranslation()
  // Transfer is the one action that ignores this flag, since its press opens a dialog; the other
  // controls are disabled while it is set.
  const { busy } = form
  if (sub.isRemoved)
    return (
      <Card style={styles.removed}>
        <Body style={styles.name}>{name}</Body>
        <Label>{`ID #${sub.id} · removed`}</Label>
      </Card>
    )
  // Frozen is worked out from the account's rights. The freeze link passes the opposite of the
  // present state: for a frozen account it reads "unfreeze" and calls form.freeze with false.
  const frozen = isFrozen(sub)
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <View style={styles.words}>
          <Row style={styles.names}>
            <Body style={styles.name}>{name}</Body>
            {frozen && <Label style={styles.frozen}>{`❄ ${t('subaccount.frozenBadge')}`}</Label>}
          </Row>
          <Label>{`ID #${sub.id}`}</Label>
        </View>
        <Button
          size="sm"
          variant="outline"
          title={t('subaccount.transfer')}
          label={`${t('subaccount.transfer')}: ${name}`}
          onPress={() => form.openTransfer(sub, name)}
          style={styles.button}
        />
        <Button
          size="sm"
          title={t('subaccount.switch')}
          label={`${t('subaccount.switch')}: ${name}`}
          disabled={busy}
          onPress={() => form.switchTo(sub, name)}
          style={styles.button}
        />
      </Row>
      <View style={styles.rights}>
        {SUB_RIGHTS.map((right) => {
          // Read from the account and not toggled here: a press goes to confirmPerm, and the
          // switch changes its look once the sub prop carries the new right.
          const allowed = sub.rights[right.key]
          return (
            <Pressable
              key={right.key}
              role="switch"
              aria-label={`${right.name}: ${name}`}
              aria-checked={allowed}
              disabled={busy}
              hitSlop={{ top: 6, bottom: 6 }}
              onPress={() => form.confirmPerm(sub, name, right)}
              style={fades([styles.right, allowed && styles.allowed])}
            >
              <Text style={[styles.rightText, allowed && styles.allowedText]}>
                {right.name} {allowed ? '✓' : '✕'}
              </Text>
            </Pressable>
          )
        })}
      </View>
      <Divider />
      <View style={styles.links}>
        <ActionLink
          text={t(frozen ? 'subaccount.unfreeze' : 'subaccount.freeze')}
          of={name}
          color={frozen ? colors.green : ICE}
          disabled={busy}
          onPress={() => form.freeze(sub, name, !frozen)}
        />
        <ActionLink
          text={t('subaccount.sweepToMaster')}
          of={name}
          disabled={busy}
          onPress={() => form.show({ kind: 'sweep', sub, name })}
        />
        <ActionLink
          text={t('subaccount.apiKeys')}
          of={name}
          disabled={busy}
          onPress={() => form.show({ kind: 'keys', sub, name })}
        />
        <View style={styles.last}>
          <ActionLink
            text={t('subaccount.remove')}
            of={name}
            color={colors.red}
            disabled={busy}
            onPress={() => form.remove(sub, name)}
          />
        </View>
      </View>
    </Card>
  )
}

interface ActionLinkProps {
  text: string
  /** The sub-account or key that it acts on, named for screen readers. */
  of: string
  /**
   * Left out, it is the secondary text colour. While the link is disabled the muted colour
   * replaces it, so a red link loses its red too.
   */
  color?: string
  disabled: boolean
  onPress: () => void
}

/**
 * A text link with a button's role, used by the cards and by the list of API keys. Several links
 * on a screen share the same visible text, so the spoken label adds what it acts on, as in
 * "Revoke: Bot".
 */
export function ActionLink({ text, of, color = colors.textSecondary, disabled, onPress }: ActionLinkProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${text}: ${of}`}
      disabled={disabled}
      onPress={onPress}
      style={fades(styles.link)}
    >
      <Text style={[styles.linkText, { color: disabled ? colors.textMuted : color }]}>{text}</Text>
    </Pressable>
  )
}

/**
 * A right is 32 high, and its hitSlop of 6 above and below brings the touch area to 44, the
 * minimum height of the links. Changing one of these numbers calls for a look at the other. The
 * automatic left margin pushes the last link to the far end of its row.
 */
const styles = StyleSheet.create({
  removed: { gap: 4, opacity: 0.75 },
  card: { gap: spacing.md, paddingBottom: spacing.xs },
  head: { gap: spacing.sm },
  words: { flex: 1, minWidth: 0, gap: 4 },
  names: { flexWrap: 'wrap', columnGap: spacing.sm },
  name: { maxWidth: '100%', fontFamily: type.sansBold, fontSize: 15 },
  frozen: { color: ICE, fontFamily: type.sansBold },
  button: { paddingHorizontal: spacing.md },
  rights: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  right: {
    height: 32,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    backgroundColor: colors.muted,
  },
  allowed: { backgroundColor: colors.greenMuted },
  rightText: { color: colors.textSecondary, fontFamily: type.sansBold, fontSize: 12 },
  allowedText: { color: colors.green },
  links: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md },
  last: { marginLeft: 'auto' },
  link: { minHeight: 44, justifyContent: 'center' },
  linkText: { fontFamily: type.sansBold, fontSize: 13 },
})
