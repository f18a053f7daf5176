/*
 * Draws the page that links a Telegram account: a head with the state of the link, and below it
 * either the linked account with its notification switches or the steps and the code for linking
 * one. `TelegramLink` calls `useTelegram` once and hands the result down, so the cards share one
 * code and one set of busy flags. The status query alone decides which card appears. Generating a
 * code doesn't change that status, so the card for linking offers a button that reads it again.
 */
import { StyleSheet, View } from 'react-native'
import { Switch } from '#/core/inputs/Switch'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { usePullToRefresh, readAgain } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Steps } from '#/core/ui/Steps'
import { Body, Label, Num, Pill, Title } from '#/core/ui/text'
import { useCopied } from '#/core/ui/useCopied'
import { AccountPage } from '#/features/account/AccountPage'
import {
  linkedAccountsQuery,
  telegramStatusQuery,
  type TelegramLinkStatus,
} from '#/features/account/accountQueries'
import { readNotifyFlags, TELEGRAM_NOTIFY, telegramHandle, type NotifyFlags } from './telegramRules'
import { useTelegram } from './useTelegram'

/**
 * `usePullToRefresh` is a hook although it stands among the props. It has to run on every render,
 * so it must not move behind a condition.
 */
export function TelegramLinkScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      readsUser={false}
      title={t('account.profile.telegramBot')}
      signedOut={t('mobile.telegram.loginTitle')}
      refreshControl={usePullToRefresh([telegramStatusQuery])}
    >
      <TelegramLink />
    </AccountPage>
  )
}

/**
 * Taken from the hook itself, so the cards follow its return value without a second list of props.
 */
type Props = { telegram: ReturnType<typeof useTelegram> }

/**
 * The pill waits for data, so the head doesn't say "not linked" while the status is still being
 * read. Only `linked === true` counts as linked. The pill then shows the handle, or a general text
 * when neither a username nor a first name is known. The link code lives in this component's state
 * and is gone when it unmounts.
 */
function TelegramLink() {
  const { t } = useTranslation()
  const telegram = useTelegram()
  const { data } = telegram.status
  return (
    <>
      <Card style={styles.head}>
        <View style={styles.grows}>
          <Title>{t('account.profile.telegramBot')}</Title>
          <Label>{t('account.profile.telegramSubtitle')}</Label>
        </View>
        {data &&
          (data.linked === true ? (
            <Pill
              tone="up"
              text={telegramHandle(data) || t('mobile.connectedAccounts.linked')}
              style={styles.handle}
            />
          ) : (
            <Pill text={t('account.profile.notLinked')} style={styles.handle} />
          ))}
      </Card>
      <QueryView query={telegram.status} failedText={t('account.profile.connectedAccounts.networkError')}>
        {(status) =>
          status.linked === true ? (
            <LinkedCard status={status} telegram={telegram} />
          ) : (
            <LinkCard telegram={telegram} />
          )
        }
      </QueryView>
    </>
  )
}

/**
 * The account is named by its handle, or simply "Telegram" when the status holds no name. The
 * unlink button opens a question and sends nothing by itself.
 */
function LinkedCard({ status, telegram }: Props & { status: TelegramLinkStatus }) {
  const { t } = useTranslation()
  // Undefined when the status carries none of the notification fields; the card then leaves out
  // the whole block of switches.
  const flags = readNotifyFlags(status)
  return (
    <Card style={styles.card}>
      <Body style={styles.strong}>
        {t('mobile.telegram.linkedTo', { handle: telegramHandle(status) || 'Telegram' })}
      </Body>
      {flags && <Notices flags={flags} telegram={telegram} />}
      <Button
        variant="danger"
        title={t('account.profile.connectedAccounts.unlink')}
        loading={telegram.unlinking}
        onPress={telegram.confirmUnlink}
      />
    </Card>
  )
}

/**
 * The switches share one action, so all of them are disabled while one change is under way. A flag
 * that is undefined shows as off, the same as false.
 */
function Notices({ flags, telegram }: Props & { flags: NotifyFlags }) {
  const { t } = useTranslation()
  return (
    <View>
      <Title>{t('account.profile.telegramNotify.title')}</Title>
      <Label style={styles.hint}>{t('account.profile.telegramNotify.hint')}</Label>
      {TELEGRAM_NOTIFY.map(({ key }, index) => {
        // The text key is built from the notice's key, so a new entry in `TELEGRAM_NOTIFY` also
        // needs a text under `account.profile.telegramNotify`.
        const label = t(`account.profile.telegramNotify.${key}`)
        // The divider stands above every row but the first: four notices get three lines.
        return (
          <View key={key}>
            {index > 0 && <Divider />}
            <Row between style={styles.notice}>
              <Body style={styles.grows}>{label}</Body>
              <Switch
                label={label}
                on={flags[key] === true}
                disabled={telegram.changing}
                onChange={(on) => telegram.toggleNotify(key, on)}
              />
            </Row>
          </View>
        )
      })}
    </View>
  )
}

/**
 * `command` is empty until there is a code, and that one value switches the card. Without it,
 * generating is the main button. With it, the command and the status button appear and generating
 * steps back to a ghost button, as the next step is then in Telegram.
 */
function LinkCard({ telegram }: Props) {
  const { t } = useTranslation()
  const { bot, command, generating } = telegram
  // The second step names the bot only when its name is known, and otherwise uses a text without
  // one.
  const steps = [
    t('mobile.telegram.step1'),
    bot ? t('mobile.telegram.step2Bot', { bot }) : t('mobile.telegram.step2'),
    t('mobile.telegram.step3'),
  ]
  // A code that is already there can be replaced by a new one. While a request runs, the title
  // below shows neither of these two texts.
  const generate = command ? t('mobile.telegram.newCode') : t('account.profile.generateLinkCode')
  return (
    <Card style={styles.card}>
      <Body>{t('account.profile.telegramGeneratePrompt')}</Body>
      <Steps steps={steps.map((text) => ({ text }))} />
      {command !== '' && <Command command={command} telegram={telegram} />}
      <Button
        variant={command ? 'ghost' : 'primary'}
        title={generating ? t('account.profile.generating') : generate}
        loading={generating}
        onPress={telegram.generate}
      />
      {command !== '' && (
        <Button
          variant="ghost"
          title={t('mobile.telegram.checkStatus')}
          loading={telegram.status.isFetching}
          onPress={() => void readAgain([telegramStatusQuery, linkedAccountsQuery])}
        />
      )}
    </Card>
  )
}

/**
 * The button that opens Telegram needs the bot's name for its link, so without one only copying
 * remains. What is copied is the whole message, `/start` included, ready to be sent to the bot. It
 * is marked as sensitive because the code links an account.
 */
function Command({ command, telegram }: Props & { command: string }) {
  const { t } = useTranslation()
  const { copied, copy } = useCopied(1500)
  return (
    <>
      <View style={styles.command}>
        <Label>{t('account.profile.sendToBot')}</Label>
        <Num fits size={22} tone="up">
          {command}
        </Num>
        <Label>{t('account.profile.expiresIn5Min')}</Label>
      </View>
      <Row style={styles.buttons}>
        {telegram.bot !== '' && (
          <Button
            title={t('mobile.telegram.openTelegram')}
            onPress={telegram.openTelegram}
            style={styles.grows}
          />
        )}
        <Button
          variant="outline"
          title={t(copied ? 'common.copied' : 'mobile.telegram.copyCode')}
          onPress={() => copy(command, { sensitive: true })}
          style={styles.grows}
        />
      </Row>
    </>
  )
}

/**
 * `handle` is held to 45% of the head, so a long username leaves room for the title. `minWidth: 0`
 * in `grows` lets long text shrink and wrap within the row instead of pushing its neighbour out.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  handle: { alignSelf: 'center', flexShrink: 1, maxWidth: '45%' },
  grows: { flex: 1, minWidth: 0, gap: 4 },
  card: { gap: spacing.lg },
  strong: { fontFamily: type.sansBold, fontSize: 15 },
  hint: { marginTop: 4, marginBottom: spacing.sm, lineHeight: 17 },
  notice: { gap: spacing.md, minHeight: 52 },
  command: {
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.lg,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  buttons: { gap: spacing.md },
})
