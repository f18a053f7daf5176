/*
 * Offers to open a margin account with one button, and disappears once that has worked. The card
 * reads the status query and the action invalidates the same query, so the fresh answer is what
 * hides it; no flag is kept here.
 */
import { StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import { statusQuery } from '#/features/margin/marginQueries'

/** Shown only once it is known that the user has no margin account yet. */
export function ActivationCard() {
  const { t } = useTranslation()
  const activated = useAccountQuery(statusQuery).data
  const { busy, run: activateMargin } = useAction({
    name: 'margin-activate',
    safeToRepeat: true,
    send: () => apiPost('/uc/margin/activate'),
    // Refetches the status that this card reads; without it the card would stay after a successful
    // activation. The promise is returned so that the action can wait for the new answer.
    refresh: (cache) => cache.invalidateQueries({ queryKey: statusQuery.queryKey }),
    successAfterRefresh: true,
    failureText: t('margin.activate.failed'),
    asToast: true,
    title: () => t('margin.activate.title'),
    successTextStandsAlone: true,
    successText: () => t('margin.activate.activated'),
  })
  // An undefined status, as before the first answer, hides the card just as true does; a plain
  // negation would show it to users who already have an account. The return has to stay below the
  // hooks, which must run in every render.
  if (activated !== false) return null
  return (
    <Card style={styles.card}>
      <Body style={styles.title}>{t('margin.activate.title')}</Body>
      <Label>{t('margin.activate.desc')}</Label>
      <Button
        size="sm"
        title={t('margin.activate.cta')}
        loading={busy}
        onPress={() => activateMargin(undefined)}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm, margin: spacing.md, marginBottom: 0, borderWidth: 1, borderColor: colors.gold },
  title: { fontFamily: type.sansBold, fontSize: 15 },
})
