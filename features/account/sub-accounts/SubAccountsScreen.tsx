import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { useActsAsSub } from '#/core/session/subAccount'
import { useTranslation } from '#/core/texts/i18n'
import { Screen } from '#/core/ui/Screen'
import { MasterView } from './MasterView'
import { SubSession } from './SubSession'

export function SubAccountsScreen() {
  const { t } = useTranslation()
  const actsAsSub = useActsAsSub()
  return (
    <SuspendedSectionGate>
      <SignedOutGate
        variant="profile"
        headerTitle={t('subaccount.title')}
        title={t('subaccount.signInTitle')}
      >
        <Screen edges={['bottom']}>{actsAsSub ? <SubSession /> : <MasterView />}</Screen>
      </SignedOutGate>
    </SuspendedSectionGate>
  )
}
