/*
 * Shows a collapsible strip that edits the stop loss and take profit kept in the shared terminal
 * state, next to the leverage button and a margin estimate. Nothing is held locally: typed text
 * goes straight into the terminal store, and the strip renders again from there. The levels are
 * stored with the symbol they belong to. They stay raw text here; `usePlaceOrder` parses them when
 * an order button is pressed, so a half-typed price is no error in this drawer.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { positive } from '#/core/format/amount'
import { BareField } from '#/core/inputs/BareField'
import { digitsFromLeft } from '#/core/platform/direction'
import { useTranslation } from '#/core/texts/i18n'
import { font, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row, useNameId } from '#/core/ui/layout'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton, Words } from '#/features/forex/terminal/InkParts'
import { dollars, estimatedMargin } from '#/features/forex/terminal/terminalRules'
import { levelsFor, useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { useInstrument } from '#/features/forex/terminal/useInstrument'
import { LeverageButton } from './BrokerHeader'

/** Stop loss, take profit and leverage of the next market order, and the margin that it would need. */
export function PreTradeDrawer({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const instrument = useInstrument(terminal)
  const shown = useTerminal(terminal, (state) => state.slTpDrawerOpen)
  // Text that is no positive amount counts as 0 lots, so the margin estimate can still be worked
  // out while the user is typing.
  const lots = useTerminal(terminal, (state) => positive(state.lotText)?.toNumber() ?? 0)
  const { stopLoss, takeProfit } = useTerminal(terminal, (state) => levelsFor(instrument.symbol, state))
  // Levels are text, and an empty string means not set. One filled level is enough to change the
  // toggle's words and to show the clear button.
  const isSet = stopLoss !== '' || takeProfit !== ''
  // `||` and not `??`, since an unset level is an empty string and not undefined. With a stop loss
  // of 1.08 and no take profit, the words get `sl` 1.08 and `tp` --.
  const words = isSet
    ? t('markets.forex.levelsSet', { sl: stopLoss || '--', tp: takeProfit || '--' })
    : t('markets.forex.setLevels')
  // Merges into the state at the time of the update, so a change to one level keeps the other: a
  // stop loss of 1.08 survives `change({ takeProfit: '1.10' })`. `of` comes last and ties the
  // result to the current symbol. Clearing passes both levels as empty strings; leaving one out
  // would keep its old text.
  const change = (levels: { stopLoss?: string; takeProfit?: string }) =>
    terminal.setState((state) => ({
      levels: { ...levelsFor(instrument.symbol, state), ...levels, of: instrument.symbol },
    }))
  // The arrow is only in the visible text. The accessible label is the words alone, and
  // `aria-expanded` tells whether the fields are open.
  return (
    <View style={styles.drawer}>
      <Row style={styles.line}>
        <Pressable
          role="button"
          aria-label={words}
          aria-expanded={shown}
          hitSlop={4}
          onPress={() => terminal.setState({ slTpDrawerOpen: !shown })}
          style={fades(styles.toggle)}
        >
          <Words fits size={12} color={isSet ? ink.text : ink.textSecondary}>
            {`${shown ? '▲' : '▼'} ${words}`}
          </Words>
        </Pressable>
        <Words size={10} color={ink.textSecondary} style={styles.capitals}>
          {t('markets.forex.lev')}
        </Words>
        <LeverageButton terminal={terminal} />
        <Words fits size={11} color={ink.textSecondary} style={styles.margin}>
          {t('markets.forex.estMargin', { amount: dollars(estimatedMargin(lots, instrument)) })}
        </Words>
      </Row>
      {shown && (
        <Row style={styles.line}>
          <LevelField
            tag={t('markets.forex.columns.sl')}
            color={ink.down}
            name={t('markets.forex.stopLossPrice')}
            value={stopLoss}
            onChange={(typed) => change({ stopLoss: typed })}
          />
          <LevelField
            tag={t('markets.forex.columns.tp')}
            color={ink.up}
            name={t('markets.forex.takeProfitPrice')}
            value={takeProfit}
            onChange={(typed) => change({ takeProfit: typed })}
          />
          {isSet && (
            <InkButton
              title="✕"
              label={t('common.clear')}
              onPress={() => change({ stopLoss: '', takeProfit: '' })}
            />
          )}
        </Row>
      )}
    </View>
  )
}

/**
 * `tag` is the short coloured text before the field, while `name` is the full wording, used as
 * both placeholder and accessible label.
 */
interface LevelFieldProps {
  tag: string
  color: string
  name: string
  value: string
  onChange: (typed: string) => void
}

/**
 * A controlled field without checks of its own: it hands on whatever was typed, and its value
 * comes back from the terminal state.
 */
function LevelField({ tag, color, name, value, onChange }: LevelFieldProps) {
  // Links the visible tag to the input, so the id must differ between the two fields that are open
  // together.
  const tagId = useNameId()
  return (
    <Row style={styles.frame}>
      <Words id={tagId} bold size={11} color={color}>
        {tag}
      </Words>
      <BareField
        aria-label={name}
        aria-labelledby={tagId}
        placeholder={name}
        placeholderTextColor={ink.textMuted}
        keyboardType="decimal-pad"
        maxFontSizeMultiplier={1.2}
        value={value}
        onChangeText={onChange}
        selectTextOnFocus={false}
        style={digitsFromLeft([font.mono, styles.field])}
      />
    </Row>
  )
}

/**
 * `flex: 1` on the frame gives both level fields an equal share of the row, after the clear button
 * has taken its width.
 */
const styles = StyleSheet.create({
  drawer: { gap: 6, paddingHorizontal: spacing.sm, paddingVertical: 6, backgroundColor: ink.panel },
  line: { gap: 6 },
  capitals: { textTransform: 'uppercase' },
  // On a narrow phone, this and the margin get smaller together: neither may become too small to read.
  toggle: { flexGrow: 1, flexShrink: 1, minHeight: 36, justifyContent: 'center' },
  margin: { flexShrink: 1 },
  frame: {
    flex: 1,
    gap: 6,
    height: 42,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderColor: ink.border,
    borderRadius: radius.sm,
    backgroundColor: ink.bg,
  },
  field: { flex: 1, paddingVertical: 6, color: ink.text, fontFamily: type.mono, fontSize: 13 },
})
