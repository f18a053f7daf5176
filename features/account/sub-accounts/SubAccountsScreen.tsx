/*
 * Puts the sub-accounts section behind the gates for suspended and signed-out users, then picks
 * the view by whose session is active.
 */
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { useActsAsSub } from '#/core/session/subAccount'
import { useTranslation } from '#/core/texts/i18n'
import { Screen } from '#/core/ui/Screen'
import { MasterView } from './MasterView'
import { SubSession } from './SubSession'

export const SubAccountsScreen = () => (
  <SuspendedSectionGate>
    <SubAccountsScreenInner />
  </SuspendedSectionGate>
)

function SubAccountsScreenInner() {
  const { t } = useTranslation()
  return (
    <SignedOutGate variant="profile" headerTitle={t('subaccount.title')} title={t('subaccount.signInTitle')}>
      <Screen edges={['bottom']}>
        <SubInner />
      </Screen>
    </SignedOutGate>
  )
}

/**
 * As a component of its own it runs its hook only where the gates render their children.
 */
const SubInner = () => (useActsAsSub() ? <SubSession /> : <MasterView />)
