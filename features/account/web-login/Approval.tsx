/*
 * Shows where a scanned web log-in comes from and sends the user's decision on it. Mounting
 * `Approval` runs `webLoginQuery`, which reports the scan and brings back the browser and place
 * that `Origin` draws; the approve button stays disabled until that record is there. Approving
 * goes through `useAction` and ends in an alert whose button calls `leave`. Rejecting sends its
 * request and calls `leave` without waiting for the answer.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { actionFailure, mayHaveBeenDone, noAnswerCame } from '#/core/api/failure'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Disc } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Body, Label, Text, Title } from '#/core/ui/text'
import { sessionsQuery } from '#/features/account/accountQueries'
import { webLoginQuery, type WebLoginRequest } from './webLoginQueries'

/**
 * `leave` is the way out after success, failure and rejection alike, so this component keeps no
 * state of its own about being finished.
 */
export function Approval({ sessionId, leave }: { sessionId: string; leave: () => void }) {
  const { t } = useTranslation()
  // The request behind this query is a POST that marks the code as scanned. Its infinite
  // `staleTime` keeps a finished answer from being asked for again while the page is open, and its
  // `gcTime` of 0 drops the answer once the page is gone.
  const request = useQuery(webLoginQuery(sessionId))
  // For an expired code, the exchange's own message is shown.
  const refusal = request.error && !noAnswerCame(request.error) ? request.error.message : ''
  // `about` carries the id of the log-in, so that the action is told apart from the approval of
  // another code.
  const approve = useAction({
    name: 'approve-web-login',
    about: sessionId,
    // `id` is what `approve.run(sessionId)` passes in below.
    send: (id: string) => apiPost('/uc/qr-login/confirm', { sessionId: id }),
    refresh: (cache) => void cache.invalidateQueries(sessionsQuery),
    failureText: t('scan.confirmFailed'),
    title: () => t('scan.approveTitle'),
    // The alert in `moveOn` shows this same body, so a text is given here just for the case that
    // `isHere` is false.
    successText: (_answer, _id, isHere) => (isHere ? undefined : t('scan.approvedBody')),
    moveOn: () =>
      showAlert(t('scan.approvedTitle'), t('scan.approvedBody'), [
        { text: t('nav.onboarding.done'), onPress: leave },
      ]),
    // A failed approval ends this attempt: the alert's button leaves, and another try starts with
    // a new scan. The title says "error" when the approval surely did not happen; when it may have
    // happened, the neutral title is used instead.
    onFailure(failure) {
      showAlert(
        t(mayHaveBeenDone(failure) ? 'scan.approveTitle' : 'common.error'),
        actionFailure(failure, t('scan.confirmFailed'), t),
        [{ text: t('common.ok'), onPress: leave }],
      )
      // The alert has already shown the text, so an empty one is handed back.
      return ''
    },
  })
  const reject = () => {
    // Nothing waits for this request, and the empty `catch` keeps a failure from becoming an
    // unhandled rejection after the screen is gone.
    void apiPost('/uc/qr-login/reject', { sessionId }).catch(() => undefined)
    leave()
  }
  return (
    <>
      <Disc size={84} style={styles.badge}>
        <Text aria-hidden fixed style={styles.lock}>
          🔐
        </Text>
      </Disc>
      <View style={styles.words}>
        <Title style={styles.title}>{t('scan.approveTitle')}</Title>
        <Body style={styles.text}>{t('scan.approveBody')}</Body>
      </View>
      <QueryView
        query={request}
        loading={<Loading pad={spacing.xl} />}
        {...(refusal && { failedText: refusal })}
      >
        {(asked) => <Origin request={asked} />}
      </QueryView>
      <View style={styles.buttons}>
        <Button
          title={t('scan.approve')}
          label={t(approve.busy ? 'scan.approving' : 'scan.approve')}
          loading={approve.busy}
          // Nobody approves a log-in before having seen where it comes from.
          disabled={!request.data}
          onPress={() => approve.run(sessionId)}
        />
        <Button variant="outline" title={t('scan.notMe')} disabled={approve.busy} onPress={reject} />
      </View>
    </>
  )
}

/**
 * Empty parts are dropped before joining, so `joined('', 'Portugal')` is "Portugal" without a
 * stray dot, and two empty parts give an empty text.
 */
const joined = (...parts: string[]) => parts.filter(Boolean).join(' · ')

/**
 * Unknown fields arrive as empty texts. With neither browser nor system known, a text for an
 * unknown device stands in; with neither address nor country, the second line is left out.
 */
function Origin({ request: { browser, os, ip, country } }: { request: WebLoginRequest }) {
  const { t } = useTranslation()
  const place = joined(ip, country)
  return (
    <Card style={styles.origin}>
      <Label>{t('scan.requestFrom')}</Label>
      <Body style={styles.device}>{joined(browser, os) || t('account.devices.unknownDevice')}</Body>
      {place !== '' && <Label style={styles.place}>{place}</Label>}
    </Card>
  )
}

const styles = StyleSheet.create({
  badge: { alignSelf: 'center' },
  lock: { fontSize: 38 },
  words: { gap: spacing.sm },
  title: { textAlign: 'center', fontSize: 20 },
  text: { textAlign: 'center', color: colors.textSecondary, lineHeight: 20 },
  origin: { gap: 4 },
  device: { fontFamily: type.sansBold, fontSize: 15 },
  place: { fontSize: 13, letterSpacing: 0 },
  buttons: { gap: spacing.md, marginTop: spacing.sm },
})
