import { TabsLayout } from '#/core/shell/TabsLayout'
import { useRefreshOnNews } from '#/features/markets/home/useUnreadCount'

export default function Tabs() {
  useRefreshOnNews()
  return <TabsLayout />
}
