import { useIsFocused } from 'expo-router'
import type { ReactElement } from 'react'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { ErrorBoundary } from '#/core/ui/ErrorBoundary'
import { openTab } from '#/core/ui/openTab'

/**
 * Around every screen. What fails in it stays in it, and what it has opened over itself is out of the way while another
 * screen covers it. For another account it begins anew.
 */
function ScreenFrame({ children }: { children: ReactElement }) {
  const { t } = useTranslation()
  const switches = useSession((session) => session.switches)
  return (
    <ScreenInFront value={useIsFocused()}>
      <ErrorBoundary key={switches} leaveLabel={t('common.errorPage.goHome')} onLeave={() => openTab('/')}>
        {children}
      </ErrorBoundary>
    </ScreenInFront>
  )
}

/** For a navigator's `screenLayout`. */
export const inFrame = ({ children }: { children: ReactElement }) => <ScreenFrame>{children}</ScreenFrame>
