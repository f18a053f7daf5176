/*
 * Lists the signed-in user's payment methods and opens one shared form to add or edit them. The
 * list comes from `paymentMethodsQuery`, which a pull reads again. The header, the empty list and
 * the cards all open the form through `openForm`, which notes the method to edit or none.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { HeaderAction } from '#/features/p2p/HeaderAction'
import { P2PPage } from '#/features/p2p/P2PPage'
import { MethodCard } from './MethodCard'
import { MethodFormModal } from './MethodFormModal'
import { paymentMethodsQuery, type PaymentMethod } from './paymentMethods'

/**
 * The list is a component of its own so that its query starts only when the gate renders it.
 */
export function P2PPaymentMethodsScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="p2p"
      headerTitle={t('p2p.paymentMethods.title')}
      title={t('p2p.paymentMethods.loginTitle')}
    >
      <Methods />
    </SignedOutGate>
  )
}

/** Where the money of the user's trades arrives. */
function Methods() {
  const { t } = useTranslation()
  const query = useAccountQuery(paymentMethodsQuery)
  const pull = usePullToRefresh([paymentMethodsQuery])
  const [open, setOpen] = useState(false)
  // Kept apart from `open`: closing leaves it as it is, so the title doesn't turn from editing to
  // adding while the sheet goes away. It is the method as it was when the form was opened,
  // whatever the list reads later.
  const [edited, setEdited] = useState<PaymentMethod>()
  // Called without a method it clears the one edited before, which would otherwise fill the form
  // for a new one.
  const openForm = (method?: PaymentMethod) => {
    setEdited(method)
    setOpen(true)
  }
  // Wrapped so that an argument of the press handler can't be taken for a method.
  const add = () => openForm()
  return (
    <P2PPage
      title={t('p2p.paymentMethods.title')}
      headerRight={() => <HeaderAction title={t('p2p.paymentMethods.addShort')} onPress={add} />}
    >
      <ScrollView refreshControl={pull} contentContainerStyle={styles.content}>
        <QueryView
          query={query}
          loading={<SkeletonList rows={6} />}
          reasonOr={t('p2p.paymentMethods.loadError')}
          empty={
            <Empty
              text={t('p2p.paymentMethods.empty')}
              actionLabel={t('p2p.paymentMethods.addTitle')}
              onAction={add}
            />
          }
        >
          {(methods) =>
            methods.map((method) => (
              <MethodCard key={method.id} method={method} onEdit={() => openForm(method)} />
            ))
          }
        </QueryView>
      </ScrollView>
      <MethodFormModal visible={open} method={edited} onClose={() => setOpen(false)} />
    </P2PPage>
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.md } })
