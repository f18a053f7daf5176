/*
 * Shows the waiting, failed, empty and filled states of the shared components, and then everything
 * that opens over the screen. One state value, open, says which overlay is visible, so opening one
 * closes another and two can't be up together. Buttons set that value, and each overlay compares
 * it with its own name. The coin picked in the list also appears in the review sheet, because both
 * read the same state. Nothing reaches a server: submitting is imitated with a timer, and the
 * query is a plain object made from the chosen chip.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useQuestion } from '#/core/actions/useQuestion'
import { Chips } from '#/core/inputs/Chips'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { ConfirmModal } from '#/core/overlays/ConfirmModal'
import { showTermInfo } from '#/core/overlays/explainers'
import { PickerList } from '#/core/overlays/PickerList'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonCard, SkeletonList } from '#/core/ui/Skeleton'
import { Empty, ErrorBox, Loading, SuccessBox } from '#/core/ui/states'
import { Body } from '#/core/ui/text'
import { notifyError, notifyInfo, notifySuccess } from '#/core/ui/toast'
import { Section } from './Section'

/**
 * Each name serves as value, label and logo key of a picker option, so the names must stay unique.
 * The picker starts on ETH, which therefore has to remain in this list.
 */
const coins = [
  'BTC',
  'ETH',
  'USDT',
  'SOL',
  'TRX',
  'XRP',
  'ADA',
  'DOGE',
  'LTC',
  'DOT',
  'AVAX',
  'LINK',
  'UNI',
  'ATOM',
]

/**
 * The const assertion keeps each value as a literal type. The state of the chips takes its type
 * from here, so a value added to this list is at once allowed there, but it also needs a case in
 * the query object below.
 */
const readings = [
  { value: 'loading', label: 'Loading' },
  { value: 'failed', label: 'Failed' },
  { value: 'empty', label: 'Empty' },
  { value: 'rows', label: 'Rows' },
] as const

export function KitStates() {
  const { t } = useTranslation()
  // Undefined means that no overlay is open. Going from the sheet to the picker replaces 'sheet'
  // with 'picker', so closing the picker leads back to the page and not to the sheet.
  const [open, setOpen] = useState<'sheet' | 'picker' | 'danger' | 'reverse'>()
  // Shared by the form in the sheet and by the 'danger' dialog. That works because only one of
  // them can be visible at a time.
  const [busy, setBusy] = useState(false)
  const [coin, setCoin] = useState('ETH')
  const [note, setNote] = useState('')
  // Starts on 'failed', so the error view with its way to retry is what the page shows first.
  const [reading, setReading] = useState<(typeof readings)[number]['value']>('failed')
  const ask = useQuestion()
  const close = () => setOpen(undefined)
  // Imitates a request that takes 1.5 seconds: busy goes on at once, and only when the timer fires
  // does it go off and the overlay close. The sheet's form and the 'danger' dialog both use it,
  // which lets their busy looks be seen. The 'reverse' dialog calls close directly and so never
  // shows one.
  const closeAll = () => {
    setBusy(true)
    setTimeout(() => {
      setBusy(false)
      close()
    }, 1500)
  }
  return (
    <>
      <Section name="States">
        <ErrorBox text="Could not load. Please try again." />
        <SuccessBox text="Order placed" />
        <Card>
          <Loading pad={16} />
          <Empty
            title="No open orders"
            text="Orders that wait for their price show here."
            actionLabel="Place an order"
            onAction={() => {}}
          />
        </Card>
        <Card style={styles.query}>
          <Chips options={readings} value={reading} onChange={setReading} />
          <QueryView
            query={{
              data: reading === 'rows' ? ['BTC', 'ETH'] : reading === 'empty' ? [] : undefined,
              isError: reading === 'failed',
              isFetching: false,
              // A retry always succeeds here: it moves the choice to 'rows', which also moves the
              // chip above. The fake query follows from the choice alone. 'rows' gives two names,
              // 'empty' gives an empty list, and both 'loading' and 'failed' give undefined data,
              // told apart only by isError.
              refetch: () => setReading('rows'),
            }}
            empty="Nothing here yet"
          >
            {(rows) => rows.map((row) => <Body key={row}>{row}</Body>)}
          </QueryView>
        </Card>
        <SkeletonCard />
        <SkeletonList rows={3} />
      </Section>
      <Section name="Over the screen">
        <View style={styles.buttons}>
          <Button size="sm" variant="outline" title="Sheet" onPress={() => setOpen('sheet')} />
          <Button size="sm" variant="outline" title="Picker" onPress={() => setOpen('picker')} />
          <Button size="sm" variant="outline" title="Close all" onPress={() => setOpen('danger')} />
          <Button size="sm" variant="outline" title="Reverse" onPress={() => setOpen('reverse')} />
          <Button size="sm" variant="outline" title="Term" onPress={() => showTermInfo('funding', t)} />
          <Button
            size="sm"
            variant="outline"
            title="Question"
            onPress={() =>
              ask({
                title: 'Delete this key?',
                message: 'Programs that use it stop working.',
                confirm: 'Delete',
                danger: true,
                // Runs from the question that ask puts up, which is separate from the open state,
                // so there is nothing to close here.
                onConfirm: () => notifySuccess('Key deleted'),
              })
            }
          />
          <Button size="sm" variant="outline" title="Done" onPress={() => notifySuccess('Order placed')} />
          <Button
            size="sm"
            variant="outline"
            title="Failed"
            onPress={() =>
              notifyError('The order was not placed: the price moved too far while you were typing.')
            }
          />
          <Button
            size="sm"
            variant="outline"
            title="News"
            onPress={() => notifyInfo('Prices are live again')}
          />
        </View>
      </Section>
      <BottomSheet visible={open === 'sheet'} onClose={close} title="Review order">
        <View style={styles.sheet}>
          <LabelValueTable
            rows={[
              { label: 'Side', value: 'Buy', tone: 'up' },
              { label: 'Coin', value: coin },
              { label: 'Amount', value: '0.25 BTC' },
            ]}
          />
          <Form of={{ busy }} button="Place order" onSubmit={closeAll}>
            <Input placeholder="Note" value={note} onChangeText={setNote} />
          </Form>
          <Button variant="outline" title="Another coin" onPress={() => setOpen('picker')} />
        </View>
      </BottomSheet>
      <PickerList
        visible={open === 'picker'}
        onClose={close}
        title="Coin"
        value={coin}
        onSelect={setCoin}
        options={coins.map((name) => ({
          value: name,
          label: name,
          icon: <CoinLogo coin={name} />,
        }))}
      />
      <ConfirmModal
        visible={open === 'danger'}
        loading={busy}
        onClose={close}
        onConfirm={closeAll}
        title="Close all positions?"
        message="Three positions will be closed at the market price."
        confirmText="Close all"
        confirmVariant="danger"
        icon="close"
      />
      <ConfirmModal
        visible={open === 'reverse'}
        onClose={close}
        onConfirm={close}
        title="Reverse position?"
        message="Your long of 0.25 BTC becomes a short of the same size."
        icon="reverse"
      />
    </>
  )
}

/**
 * The sheet and the query card need a gap of their own because their children are placed directly
 * inside them, with no Section around to space them.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  query: { gap: spacing.md },
  sheet: { gap: spacing.md },
})
