/*
 * Shows the share sheet for a profit card: a preview, tick boxes for its optional parts and the
 * buttons that send it off. The sheet is open exactly while the tab's state holds a profitCard,
 * and closing it clears that field. SharePnLModal keeps the switches and passes them down. Sharing
 * gives one ref to both the hook that captures and the card that is drawn, so the picture has the
 * parts shown on screen.
 */
import { useState, type Dispatch, type ReactNode, type SetStateAction } from 'react'
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import { circle, icon, IconCamera } from '#/core/icons/icons'
import { TickBox } from '#/core/inputs/TickBox'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { LeftToRight } from '#/core/platform/direction'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Disc } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { useAfterRender } from '#/core/ui/useAfterRender'
import { showInTab, useFuturesTab } from '#/features/futures/tabState'
import type { PnlCardData } from './cardRules'
import { PnlCard, type CardSwitches } from './PnlCard'
import { useShareCard } from './useShareCard'

const everything: CardSwitches = { price: true, user: true, ratio: true, amount: true }

/** Parts of the card that the user hides stay hidden for the next picture. */
export function SharePnLModal() {
  const data = useFuturesTab((tab) => tab.profitCard)
  const close = () => showInTab({ profitCard: undefined })
  // Kept here and not in Sharing, which is unmounted whenever profitCard is cleared and would
  // start with everything ticked again.
  const [shows, setShows] = useState(everything)
  return (
    <BottomSheet firm="arrow" visible={data !== undefined} onClose={close} title="Share My PnL">
      {data && <Sharing data={data} shows={shows} onShows={setShows} />}
    </BottomSheet>
  )
}

/**
 * Order of the tick boxes. A new key in CardSwitches needs an entry here to get one; the compiler
 * asks for it in everything, but not in this list.
 */
const switches: { part: keyof CardSwitches; label: string }[] = [
  { part: 'price', label: 'Price' },
  { part: 'user', label: 'User Info' },
  { part: 'ratio', label: 'PnL Ratio' },
  { part: 'amount', label: 'PnL' },
]

interface SharingProps {
  data: PnlCardData
  shows: CardSwitches
  /**
   * Takes an updater, so that a toggle builds on the latest switches and leaves the others as they
   * are.
   */
  onShows: Dispatch<SetStateAction<CardSwitches>>
}

function Sharing({ data, shows, onShows }: SharingProps) {
  // The card is 40 points narrower than the window, up to 360: a window of 390 gives 350, one of
  // 430 gives 360.
  const { width } = useWindowDimensions()
  const { view, handleShareApp, handleDownload } = useShareCard(data)
  return (
    <View style={styles.content}>
      {/* The card is in English for everybody. */}
      <LeftToRight>
        <PnlCard card={data} shows={shows} width={Math.min(360, width - 40)} view={view} />
      </LeftToRight>
      <View style={styles.switches}>
        {switches.map(({ part, label }) => (
          <Pressable
            key={part}
            role="checkbox"
            aria-label={label}
            aria-checked={shows[part]}
            onPress={() => onShows((now) => ({ ...now, [part]: !now[part] }))}
            style={styles.switch}
          >
            <TickBox ticked={shows[part]} />
            <Label>{label}</Label>
          </Pressable>
        ))}
      </View>
      <View style={styles.actions}>
        <Target label="Download" onPress={handleDownload}>
          <IconDown color={colors.text} />
        </Target>
        <Target label="Instagram" fill="#d62976" onPress={() => handleShareApp('Instagram')}>
          <IconCamera color={WHITE} />
        </Target>
        <Target label="Telegram" fill="#0088cc" onPress={() => handleShareApp('Telegram')}>
          <IconPlane color={WHITE} />
        </Target>
        <Target label="More" onPress={() => handleShareApp('Other')}>
          <IconDots color={colors.text} />
        </Target>
      </View>
    </View>
  )
}

const WHITE = '#ffffff'
const IconDown = icon({ lines: 'M12 4v12M6.5 11L12 16.5L17.5 11M5 20h14', lineWidth: 2 })
const IconPlane = icon({
  tinted: 'M3.5 11.2L20.5 4.5L17 19.5L11 15.2Z',
  lines: 'M20.5 4.5L11 15.2V20l2.8-2.8',
})
const IconDots = icon({ solid: circle(5.5, 12, 0.9) + circle(12, 12, 0.9) + circle(18.5, 12, 0.9) })

interface TargetProps {
  label: string
  /**
   * Colour of the disc; Download and More leave it out and get colors.surface.
   */
  fill?: string
  onPress: () => void
  children: ReactNode
}

/**
 * useAfterRender is a hook, so it has to be called on each render here and not inside a press
 * handler.
 */
function Target({ label, fill = colors.surface, onPress, children }: TargetProps) {
  return (
    <Pressable role="button" onPress={useAfterRender(onPress)} style={fades(styles.target)}>
      <Disc size={48} color={fill}>
        {children}
      </Disc>
      <Label>{label}</Label>
    </Pressable>
  )
}

/**
 * A tick box row is at least 44 points high, so that box and label are easy to tap.
 */
const styles = StyleSheet.create({
  content: { gap: spacing.md, marginHorizontal: -spacing.sm },
  switches: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: spacing.lg },
  switch: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44 },
  actions: { flexDirection: 'row', justifyContent: 'space-around' },
  target: { alignItems: 'center', gap: 6, minWidth: 64 },
})
