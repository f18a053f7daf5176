import { router, type Href } from 'expo-router'
import type { ComponentProps } from 'react'
import { SettingsRow } from '#/core/ui/SettingsRow'

interface MenuRowProps extends Pick<ComponentProps<typeof SettingsRow>, 'label' | 'icon' | 'tone'> {
  badge?: string
  href: Href
}

/** Leads to another screen; the badge says what is chosen or can be done there, or how things stand. */
export const MenuRow = ({ badge, href, ...row }: MenuRowProps) => (
  <SettingsRow {...row} status={badge} onPress={() => router.push(href)} />
)
