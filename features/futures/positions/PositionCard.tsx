/*
 * Draws one open position with its live figures and the buttons that act on it. Values that depend
 * on the mark price go through MarkFigure, which subscribes on its own, while the others are
 * worked out from the position and contract when the card renders. The card changes no position
 * itself: it asks for the sheets for closing, margin and reversing through onOpen, and for
 * leverage, levels, explanations and the profit card through the tab state.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useIsRunning } from '#/core/actions/running'
import { fmtAmount, fmtExactPrice, fmtLev, fmtSignedPnl } from '#/core/format/numbers'
import { IconCandles, IconShare } from '#/core/icons/icons'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Body, Pill } from '#/core/ui/text'
import { pnlCardOf } from '#/features/futures/card/cardRules'
import type { ContractSpec } from '#/features/futures/rules/contracts'
import { canAdjustTicketMargin, type FuturesPosition } from '#/features/futures/rules/positions'
import { showChart, showInTab } from '#/features/futures/tabState'
import { latestMark, useContractMark } from '#/market-data/futures/useFuturesStream'
import { CardButton, Cell, DirectionBadge, Figure, MarginModeBadge } from './CardParts'
import { MetricLabel } from './MetricLabel'
import { closeAction, reverseAction } from './positionActions'
import {
  isCoinM,
  liquidationCell,
  marginRatioText,
  markSymbolOf,
  profitText,
  realizedOf,
  settleCoinOf,
  sizeText,
  titleOf,
  totalMarginOf,
} from './positionFigures'

/**
 * The sheets that the card leaves to its parent; those for take-profit and leverage go through
 * showInTab instead.
 */
export type PositionSheet = 'close' | 'margin' | 'reverse'

interface PositionCardProps {
  position: FuturesPosition
  /**
   * May be undefined; the helpers for the coin, the market and the margin ratio are called with it
   * all the same.
   */
  contract: ContractSpec | undefined
  onOpen: (sheet: PositionSheet) => void
}

export function PositionCard({ position, contract, onOpen }: PositionCardProps) {
  const { t } = useTranslation()
  const coinM = isCoinM(position)
  const coin = settleCoinOf(position, contract)
  const title = titleOf(position)
  // One market key serves the logo, the live figures and the shared profit, so that they all refer
  // to the same contract.
  const market = markSymbolOf(position, contract)
  const realized = realizedOf(position)
  // Amounts in a coin need more places than the others: 0.001234 would read 0.00 with two.
  const decimals = coinM ? 6 : 2
  // An unknown realized profit is shown as '--' and not as zero. Its tone is then 'up', since the
  // fallback is 0, but Figure gives the dashes its muted style.
  const realizedText = realized === undefined ? '--' : fmtSignedPnl(realized, decimals).text
  /** Shares the profit as it is at the press. */
  const share = () =>
    showInTab({
      profitCard: pnlCardOf(position, contract, latestMark(market), useSession.getState().user),
    })
  // The size of a coin-margined position is a count of contracts, so sizeText gets 0 for the mark
  // and the cell needs no subscription. Otherwise the size is read with the live mark and follows
  // its ticks. Margin is isolated when patterns is 1; any other value shows as cross.
  return (
    <Card style={styles.card}>
      <Row between>
        <Row style={styles.title}>
          <CoinLogo coin={market} size={20} />
          <Body style={styles.name}>{title}</Body>
        </Row>
        <Row style={styles.icons}>
          <IconButton label={t('markets.futures.positions.chart')} onPress={showChart}>
            <IconCandles size={18} />
          </IconButton>
          <IconButton label={t('markets.futures.positions.sharePnl')} onPress={share}>
            <IconShare size={18} />
          </IconButton>
        </Row>
      </Row>
      <Row style={styles.badges}>
        <DirectionBadge direction={position.direction} />
        <MarginModeBadge isolated={position.patterns === 1} />
        <Pressable
          role="button"
          aria-label={`${t('markets.forex.leverage')} ${fmtLev(position.leverage)}X`}
          hitSlop={12}
          onPress={() => showInTab({ sheet: 'leverage' })}
          style={fades()}
        >
          <Pill text={`${fmtLev(position.leverage)}X ✎`} />
        </Pressable>
      </Row>
      <View style={styles.profit}>
        <MetricLabel
          topic="floating_pnl"
          text={
            coinM
              ? t('markets.futures.positions.unrealizedPnl')
              : t('markets.futures.positions.floatingPnl', { coin })
          }
        />
        <MarkFigure market={market} size={19} read={(mark) => profitText(position, coin, mark)} signed />
      </View>
      <Row style={styles.grid}>
        <Cell label={t('markets.futures.positions.sizeOf', { coin })} topic="size">
          {coinM ? (
            `${sizeText(position, 0)} ${t('markets.futures.positions.contracts')}`
          ) : (
            <MarkFigure market={market} read={(mark) => sizeText(position, mark)} />
          )}
        </Cell>
        <Cell label={t('markets.futures.positions.marginOf', { coin })} topic="margin">
          {fmtAmount(totalMarginOf(position), decimals)}
        </Cell>
        <Cell last label={t('markets.futures.positions.marginRatio')} topic="margin_ratio">
          <MarkFigure market={market} tone="up" read={(mark) => marginRatioText(position, contract, mark)} />
        </Cell>
      </Row>
      <Row style={styles.grid}>
        <Cell label={t('markets.futures.positions.avgPrice')} topic="avg_price">
          {fmtExactPrice(position.openPrice)}
        </Cell>
        <Cell label={t('markets.futures.positions.mark')} topic="mark_price">
          <MarkFigure market={market} read={fmtExactPrice} />
        </Cell>
        <LiquidationCell position={position} />
      </Row>
      <Row between>
        <MetricLabel topic="realized_pnl" text={t('markets.futures.positions.realizedPnl', { coin })} />
        <Figure text={realizedText} tone={(realized ?? 0) >= 0 ? 'up' : 'down'} />
      </Row>
      <Actions position={position} title={title} onOpen={onOpen} />
    </Card>
  )
}

interface MarkFigureProps {
  market: string
  /**
   * Makes the finished text from a mark price; the tone of a signed figure is then taken from that
   * text.
   */
  read: (mark: number) => string
  /** Green for a gain or nothing, red for a loss. */
  signed?: boolean
  /**
   * Counts only without signed, which sets the tone by itself.
   */
  tone?: 'up'
  size?: number
}

/** Subscribes to the mark price itself, so that a price tick renders this text and not the whole card. */
function MarkFigure({ market, read, signed = false, tone, size }: MarkFigureProps) {
  const text = useContractMark(market, read)
  // The sign is read off the text, since the number is no longer at hand: a text with a hyphen in
  // it is 'down', any other 'up'. A '--' has hyphens too, but Figure mutes it.
  return <Figure text={text} size={size} tone={signed ? (text.includes('-') ? 'down' : 'up') : tone} />
}

/**
 * Leaves it to liquidationCell to decide the text, the topic to explain and whether the caption
 * speaks of the account's price; only a known price is gold. When the price is unavailable, the
 * figure itself can be tapped for the explanation, in addition to the caption.
 */
function LiquidationCell({ position }: { position: FuturesPosition }) {
  const { t } = useTranslation()
  const { topic, account, text, known } = liquidationCell(position)
  const figure = <Figure text={text} color={known ? colors.gold : undefined} />
  return (
    <Cell
      last
      topic={topic}
      label={t(account ? 'markets.futures.positions.accountLiqPrice' : 'markets.futures.positions.liqPrice')}
    >
      {topic === 'liq_price_unavailable' ? (
        <Pressable
          role="button"
          aria-label={t('markets.futures.positions.liqPrice')}
          hitSlop={{ bottom: 10 }}
          onPress={() => showInTab({ explainer: topic })}
        >
          {figure}
        </Pressable>
      ) : (
        figure
      )}
    </Cell>
  )
}

/**
 * Shows two to four buttons: levels and close are there for each position, margin only if
 * canAdjustTicketMargin allows it, and reverse only if the position is not coin-margined.
 */
function Actions({ position, title, onOpen }: Omit<PositionCardProps, 'contract'> & { title: string }) {
  const { t } = useTranslation()
  // Looked up by the action of this position, so the card can mark its buttons busy without word
  // from the sheet that started the action.
  const closing = useIsRunning(closeAction(position))
  const reversing = useIsRunning(reverseAction(position))
  return (
    <Row style={styles.actions}>
      <CardButton
        title={t('markets.futures.tpSl')}
        about={title}
        onPress={() => showInTab({ levelsOf: position })}
      />
      {canAdjustTicketMargin(position) && (
        <CardButton
          title={t('markets.futures.positions.add')}
          about={title}
          onPress={() => onOpen('margin')}
        />
      )}
      {!isCoinM(position) && (
        <CardButton
          title={t('markets.futures.positions.reverse')}
          about={title}
          busy={reversing}
          onPress={() => onOpen('reverse')}
        />
      )}
      <CardButton
        strong
        title={t('markets.futures.form.close')}
        about={title}
        busy={closing}
        onPress={() => onOpen('close')}
      />
    </Row>
  )
}

/**
 * The picture carries no words, so the label is what a screen reader has to go by.
 */
function IconButton({
  label,
  onPress,
  children,
}: {
  label: string
  onPress: () => void
  children: ReactNode
}) {
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={fades(styles.icon)}>
      {children}
    </Pressable>
  )
}

/**
 * An icon button is 44 high for the finger, but the vertical margins of -12 leave it 44 - 24 = 20
 * in the layout, the same as the logo, so it doesn't make the header row taller.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.md },
  title: { flexShrink: 1, gap: spacing.sm },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  // The buttons reach into the card's padding, where nothing else can be tapped.
  icons: { marginVertical: -12, marginRight: -10 },
  icon: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  badges: { flexWrap: 'wrap', gap: 6 },
  profit: { gap: 3 },
  grid: { alignItems: 'flex-start', gap: spacing.sm },
  actions: { gap: spacing.sm },
})
