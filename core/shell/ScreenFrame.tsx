import { router, useIsFocused } from 'expo-router'
import { useDeferredValue, type ReactElement } from 'react'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { ErrorBoundary } from '#/core/ui/ErrorBoundary'

/**
 * Around every screen. What fails in it stays in it, and what it has opened over itself is out of the way while another
 * screen covers it. When a session ends it begins anew; what a guest has typed stays when they log in.
 */
function ScreenFrame({ holdsTabs, children }: { holdsTabs: boolean; children: ReactElement }) {
  const { t } = useTranslation()
  // Each tab has a frame of its own. Begun anew as a whole, the tabs would forget which one is open.
  const ended = useSession((session) => (holdsTabs ? 0 : session.ended))
  // A moment later: the old screen has to be gone before the new one comes, or it would take the new title with it.
  const shownFor = useDeferredValue(ended)
  return (
    <ScreenInFront value={useIsFocused()}>
      <ErrorBoundary leaveLabel={t('common.errorPage.goHome')} onLeave={() => router.push('/')}>
        {shownFor === ended && children}
      </ErrorBoundary>
    </ScreenInFront>
  )
}

/** For a navigator's `screenLayout`. */
export const inFrame = ({ route, children }: { route: { name: string }; children: ReactElement }) => (
  <ScreenFrame holdsTabs={route.name === '(tabs)'}>{children}</ScreenFrame>
)
