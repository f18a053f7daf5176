/*
 * Lets the user pick a country from a searchable sheet and hands its code to the caller. The
 * chosen code belongs to the caller; the field itself holds just whether the sheet is open, and
 * the list inside holds the search text. A pick reports the code and closes the sheet, while
 * closing it in another way reports nothing.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Selector } from '#/core/inputs/Selector'
import { List } from '#/core/lists/List'
import { Choice, ListSheet } from '#/core/overlays/ListSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Labelled } from '#/core/ui/layout'
import { Body } from '#/core/ui/text'
import { countryFlag, countryName, countryOptions, matchesCountry } from './countries'

interface CountryFieldProps {
  /** Country code; empty until one is chosen. */
  country: string
  onChange: (code: string) => void
}

export function CountryField({ country, onChange }: CountryFieldProps) {
  const { t, language } = useTranslation()
  const [picking, setPicking] = useState(false)
  const label = t('auth.manualKyc.countryLabel')
  // An empty code makes this an empty string, which is falsy, so the placeholder and its dimmer
  // colour are used below.
  const chosen = country && withFlag(countryFlag(country), countryName(country, language))
  const close = () => setPicking(false)
  return (
    <Labelled label={label}>
      <Selector
        framed
        name={`${label}: ${chosen || t('auth.manualKyc.countryPlaceholder')}`}
        onPress={() => setPicking(true)}
      >
        <Body numberOfLines={1} style={[styles.field, !chosen && styles.asks]}>
          {chosen || t('auth.manualKyc.countryPlaceholder')}
        </Body>
      </Selector>
      <ListSheet steady visible={picking} onClose={close} title={label}>
        <Countries
          chosen={country}
          onSelect={(code) => {
            onChange(code)
            close()
          }}
        />
      </ListSheet>
    </Labelled>
  )
}

/**
 * countryFlag returns an empty string for a code that isn't two letters; the name then stands
 * alone, without leading spaces.
 */
const withFlag = (flag: string, name: string) => (flag ? `${flag}  ${name}` : name)

function Countries({ chosen, onSelect }: { chosen: string; onSelect: (code: string) => void }) {
  const { t, language } = useTranslation()
  const [search, setSearch] = useState('')
  // Sorted by the names in the app's language, and the filter below keeps that order. Typing "de"
  // finds DE by its code, which must match in full, and also Sweden, because part of a name is
  // enough.
  const countries = countryOptions(language)
  return (
    <>
      <View style={styles.search}>
        <SearchInput value={search} onChangeText={setSearch} placeholder={t('account.kyc.countrySearch')} />
      </View>
      <List
        items={countries.filter((country) => matchesCountry(country, search))}
        keyOf={({ code }) => code}
        choice={search}
        rowHeight={56}
        renderItem={({ code, flag, name }) => (
          <Choice selected={code === chosen} onPress={() => onSelect(code)}>
            <Body style={[styles.name, code === chosen && styles.chosen]}>{withFlag(flag, name)}</Body>
          </Choice>
        )}
      />
    </>
  )
}

const styles = StyleSheet.create({
  field: { flex: 1, fontSize: 15 },
  asks: { color: colors.textSecondary },
  search: { paddingHorizontal: spacing.lg },
  name: { flex: 1, fontSize: 15 },
  chosen: { color: colors.green, fontFamily: type.sansBold },
})
