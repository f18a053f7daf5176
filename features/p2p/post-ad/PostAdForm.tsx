/*
 * Puts the cards of the ad form on one page, for a new ad as well as for an edit. `usePostAd`
 * holds the draft and the submit action, and the cards receive the same form object, so a change
 * in one is seen by the others.
 */
import { ScrollView, StyleSheet } from 'react-native'
import { Form } from '#/core/inputs/Form'
import { spacing } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'
import { P2PPage } from '#/features/p2p/P2PPage'
import { AmountCard } from './AmountCard'
import { AssetCard } from './AssetCard'
import { MethodsCard } from './MethodsCard'
import type { AdDraft } from './postAdRules'
import { PriceCard } from './PriceCard'
import { TermsCard } from './TermsCard'
import { usePostAd } from './usePostAd'

interface PostAdFormProps {
  title: string
  /** What the form begins with. */
  start: AdDraft
  /** Left out for a new ad. */
  adId?: string
  /** The platform itself asks everybody for a verified identity. */
  needsIdentity: boolean
}

export function PostAdForm({ title, start, adId, needsIdentity }: PostAdFormProps) {
  const form = usePostAd(start, adId, needsIdentity)
  // Two kinds of trouble are kept apart. `error` goes to the Form together with `busy`, while
  // `problem` disables the button and stands below it as the explanation, hidden while the form is
  // busy.
  return (
    <P2PPage title={title}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <Form
          of={{ busy: form.busy, problem: form.error }}
          button={form.title}
          disabled={form.problem !== ''}
          onSubmit={form.submitAd}
        >
          <AssetCard form={form} />
          <PriceCard form={form} />
          <AmountCard form={form} />
          <MethodsCard form={form} />
          <TermsCard form={form} />
        </Form>
        {form.problem !== '' && !form.busy && <Label style={styles.problem}>{form.problem}</Label>}
      </ScrollView>
    </P2PPage>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  problem: { textAlign: 'center', lineHeight: 18 },
})
