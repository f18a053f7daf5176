/*
 * Shows the user's passkeys, with a form to add one and a button to remove each. The page frame
 * handles title, signed-out text and pull to refresh. Inside it, usePasskeys is called once, and
 * its result is handed down to the form, the list and the rows, so they work on one shared state.
 * If the device or the server doesn't offer passkeys, a short text takes the place of both cards.
 */
import { StyleSheet, View } from 'react-native'
import { IconCheckCircle, IconFingerprint, IconShield } from '#/core/icons/icons'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Empty, Loading } from '#/core/ui/states'
import { Body, Label, Title } from '#/core/ui/text'
import { AccountPage, PageOutcome } from '#/features/account/AccountPage'
import { fmtMoment } from '#/features/account/accountTime'
import { passkeysEnabledQuery, passkeysSupported, type PasskeyRecord } from '#/features/sign-in/passkeys'
import { passkeysQuery, usePasskeys } from './usePasskeys'

/**
 * Pulling down reads two queries, as the content depends both on whether passkeys are enabled and
 * on the list.
 */
export function PasskeysScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      readsUser={false}
      variant="secure"
      title={t('account.passkeys.title')}
      signedOut={t('account.passkeys.loginTitle')}
      refreshControl={usePullToRefresh([passkeysEnabledQuery, passkeysQuery])}
    >
      <Passkeys />
    </AccountPage>
  )
}

/**
 * The type is derived from the hook, so a change of what it returns is checked in the components
 * that take it.
 */
type Props = { passkeys: ReturnType<typeof usePasskeys> }

/**
 * The cases are tested in order: support on the device first, then the server's setting. Only an
 * explicit false counts as unavailable, so while enabled is still undefined the cards are shown.
 */
function Passkeys() {
  const { t } = useTranslation()
  // Has to stay the only call in this screen: a second one in a card would have its own name and
  // outcome, apart from the problem shown above the cards.
  const passkeys = usePasskeys()
  return (
    <>
      <Card style={styles.intro}>
        <IconFingerprint size={28} color={colors.green} />
        <View style={styles.words}>
          <Title>{t('account.passkeys.title')}</Title>
          <Body style={styles.text}>{t('account.passkeys.intro')}</Body>
        </View>
      </Card>
      <PageOutcome problem={passkeys.problem} />
      {!passkeysSupported() ? (
        <Card style={styles.intro}>
          <IconShield size={24} />
          <Body style={[styles.words, styles.text]}>{t('account.passkeys.unsupported')}</Body>
        </Card>
      ) : passkeys.enabled === false ? (
        <Card>
          <Body style={styles.text}>{t('account.passkeys.unavailable')}</Body>
        </Card>
      ) : (
        <>
          <AddCard passkeys={passkeys} />
          <ListCard passkeys={passkeys} />
        </>
      )}
    </>
  )
}

/**
 * The name lives in the hook, where add can reach it, and the field limits it to 40 characters. A
 * failure is shown by PageOutcome above, not in this form.
 */
function AddCard({ passkeys }: Props) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Title>{t('account.passkeys.addTitle')}</Title>
      <Form of={{ busy: passkeys.adding }} button={t('account.passkeys.addCta')} onSubmit={passkeys.add}>
        <TextField
          label={t('account.passkeys.nameLabel')}
          placeholder={t('account.passkeys.namePlaceholder')}
          maxLength={40}
          value={passkeys.name}
          onChangeText={passkeys.setName}
        />
      </Form>
    </Card>
  )
}

/**
 * A passkey with an empty id takes its index as React key, so that two such rows don't share one.
 * Dividers stand between rows only, hence none before index 0.
 */
function ListCard({ passkeys }: Props) {
  const { t } = useTranslation()
  return (
    <Card style={styles.list}>
      <Title>{t('account.passkeys.yours')}</Title>
      <QueryView
        query={passkeys.list}
        loading={<Loading />}
        empty={<Empty text={t('account.passkeys.none')} />}
      >
        {(list) =>
          list.map((passkey, index) => (
            <View key={passkey.id || index}>
              {index > 0 && <Divider />}
              <Passkey passkey={passkey} passkeys={passkeys} />
            </View>
          ))
        }
      </QueryView>
    </Card>
  )
}

/**
 * removing comes from the shared hook and not from this row, so the buttons of the other rows are
 * disabled too while one passkey is being removed. A passkey without a creation time simply has no
 * date line.
 */
function Passkey({ passkey, passkeys }: Props & { passkey: PasskeyRecord }) {
  const { t } = useTranslation()
  const { id, label, createdAt } = passkey
  // An empty label is replaced as well as a missing one. The row, the button's label and the
  // question before removal use this same name, so the user can tell which passkey is meant.
  const name = label || t('account.passkeys.unnamed')
  return (
    <Row style={styles.passkey}>
      <IconCheckCircle color={colors.green} />
      <View style={styles.words}>
        <Body numberOfLines={1} style={styles.name}>
          {name}
        </Body>
        {createdAt ? (
          <Label>{t('account.allowlist.addedOn', { date: fmtMoment(createdAt, day) })}</Label>
        ) : null}
      </View>
      <Button
        variant="outline"
        size="sm"
        title={t('account.profile.remove')}
        label={`${t('account.profile.remove')}: ${name}`}
        disabled={passkeys.removing}
        onPress={() => passkeys.confirmRemoval(id, name)}
      />
    </Row>
  )
}

/**
 * Stands below the component that uses it, which works because Passkey runs only after the module
 * has loaded.
 */
const day = { year: 'numeric', month: 'short', day: '2-digit' } as const

/**
 * words takes the width beside the icon and the button, and minWidth 0 lets a long name be cut to
 * its line instead of pushing the button out.
 */
const styles = StyleSheet.create({
  intro: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  words: { flex: 1, minWidth: 0, gap: 4 },
  text: { color: colors.textSecondary, lineHeight: 20 },
  card: { gap: spacing.lg },
  list: { gap: spacing.sm },
  passkey: { gap: spacing.md, paddingVertical: spacing.md },
  name: { fontFamily: type.sansBold },
})
