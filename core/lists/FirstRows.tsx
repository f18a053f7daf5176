import { useState, type ReactNode } from 'react'
import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'

interface FirstRowsProps<Item> {
  items: readonly Item[]
  children: (item: Item, index: number) => ReactNode
}

/** More than almost all users have, and few enough to render at once. */
const AT_ONCE = 50

/**
 * Rows that scroll together with the rest of their screen. All of them are rendered, so thousands would freeze the app:
 * a button adds the next ones. What may well be long is a `List`.
 */
export function FirstRows<Item>({ items, children }: FirstRowsProps<Item>) {
  const { t } = useTranslation()
  const [most, setMost] = useState(AT_ONCE)
  return (
    <>
      {items.slice(0, most).map(children)}
      {items.length > most && (
        <Button
          variant="outline"
          title={t('wallet.history.loadMore')}
          onPress={() => setMost(most + AT_ONCE)}
        />
      )}
    </>
  )
}
