/*
 * Opens short explanations of trading terms as alerts with a single button. The caller passes in
 * its translate function, so these plain functions need no hook and can run from a press handler.
 * Both go through showAlert, whose overlay the system's back can close too, as its one button
 * counts as harmless.
 */
import type { TFunction } from '#/core/texts/i18n'
import { showAlert } from './alert'

/**
 * The keys form the type that showTermInfo accepts and also part of the translation keys, so
 * renaming one changes which texts are looked up.
 */
const terms = {
  available: {
    title: 'Available balance',
    body: 'The portion of your balance you can use right now — to trade, withdraw, or transfer. It excludes anything currently locked in open orders or pending withdrawals.',
  },
  locked: {
    title: 'Locked balance',
    body: 'Funds temporarily reserved and not spendable — usually held against your open orders, a pending withdrawal, or P2P escrow. They return to Available automatically when the order fills or is cancelled.',
  },
  funding: {
    title: 'Funding rate',
    body: 'On perpetual futures, longs and shorts periodically pay each other a small fee to keep the contract price near spot. A positive rate means longs pay shorts; negative means shorts pay longs. It is charged on your position size, not your margin.',
  },
  crossIsolated: {
    title: 'Cross vs Isolated margin',
    body: 'Cross margin shares your whole margin balance across positions — more cushion against liquidation, but a bad trade can draw on everything. Isolated margin walls off a fixed amount per position — your loss is capped at that margin, but it liquidates sooner.',
  },
  marginLevel: {
    title: 'Margin level',
    body: 'A health gauge for your margin account: roughly your equity divided by what you owe. Higher is safer. As it falls toward the liquidation threshold, some or all of your position may be force-closed to repay the borrowed funds.',
  },
  spotVsFunding: {
    title: 'Spot vs Funding wallet',
    body: 'Spot is your main hub — deposits, withdrawals, and spot trading happen here. The Funding wallet is a side pocket used for P2P and Pay. Move money between them anytime with Transfer.',
  },
}

/**
 * Unlike the terms above, these texts have no English wording here: they come from the
 * translations alone.
 */
export function showLiquidationInfo(t: TFunction): void {
  showAlert(t('risk.liq.title'), t('risk.liq.body'), [{ text: t('common.gotIt') }])
}

export function showTermInfo(term: keyof typeof terms, t: TFunction): void {
  const { title, body } = terms[term]
  // For locked, the keys are terms.locked.title and terms.locked.body, each with the English text
  // from above as its default. An alert with one button gets no shared name, so a second
  // explanation lies over the first instead of replacing it.
  showAlert(t(`terms.${term}.title`, title), t(`terms.${term}.body`, body), [{ text: t('common.gotIt') }])
}
