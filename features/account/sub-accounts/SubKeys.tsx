/*
 * Lists the API keys of one sub-account and lets its master revoke them. The keys come from a
 * query of their own for each account id, and revoking goes through the shared form, whose outcome
 * the surrounding dialog shows.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label } from '#/core/ui/text'
import { ActionLink } from './SubAccountCard'
import { subKeysQuery } from './subQueries'
import type { SubAccount } from './subRules'
import type { SubAccountsForm } from './useSubAccounts'

/**
 * A revoked key stays in the list with a note in place of its link, so it cannot be revoked twice
 * from here. The link is named by the key's label, or by its masked form when the label is empty.
 * While the form is busy, all the links are disabled.
 */
export function SubKeys({ form, sub }: { form: SubAccountsForm; sub: SubAccount }) {
  const { t } = useTranslation()
  // The query hook sits inside the markup but runs on every render, as hooks must; it should not
  // be moved under a condition.
  return (
    <>
      <Label style={styles.hint}>{t('subaccount.apiKeysHint')}</Label>
      <QueryView
        query={useQuery(subKeysQuery(sub.id))}
        empty={<Body style={styles.none}>{t('subaccount.noApiKeys')}</Body>}
      >
        {(keys) =>
          keys.map((key) => (
            <Row key={key.id} style={styles.key}>
              <View style={styles.words}>
                <Body numberOfLines={1} style={styles.digits}>
                  {key.shown}
                </Body>
                {key.label !== '' && <Label>{key.label}</Label>}
              </View>
              {key.isRevoked ? (
                <Label>{t('subaccount.revoked')}</Label>
              ) : (
                <ActionLink
                  text={t('subaccount.revokeKey')}
                  of={key.label || key.shown}
                  color={colors.red}
                  disabled={form.busy}
                  onPress={() => form.revokeKey(sub, key.id)}
                />
              )}
            </Row>
          ))
        }
      </QueryView>
    </>
  )
}

const styles = StyleSheet.create({
  hint: { lineHeight: 18 },
  none: { paddingVertical: spacing.lg, textAlign: 'center', color: colors.textSecondary },
  key: { gap: spacing.md, minHeight: 48 },
  words: { flex: 1, gap: 2 },
  digits: { fontFamily: type.mono, fontSize: 13 },
})
