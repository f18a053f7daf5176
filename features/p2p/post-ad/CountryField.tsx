/*
 * Offers a list of countries and, for one that is not listed, a text field. The parent owns the
 * value; the state here tells whether the picker is open and whether the user is writing a name.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { Input } from '#/core/inputs/Input'
import { Selector } from '#/core/inputs/Selector'
import { PickerList } from '#/core/overlays/PickerList'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Labelled } from '#/core/ui/layout'
import { Body } from '#/core/ui/text'
import { FieldLabel } from '#/features/p2p/FieldLabel'
import { AD_COUNTRIES } from './adCountries'

/**
 * Stands for the "other" row inside the picker. `choose` filters it out, so it is never passed to
 * `onChange` as a country.
 */
const OTHER = '__other__'

interface CountryFieldProps {
  value: string
  onChange: (country: string) => void
}

/** One of the usual countries, or whatever somebody types. */
export function CountryField({ value, onChange }: CountryFieldProps) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const [writesOther, setWritesOther] = useState(false)
  // A value outside the list, such as one from a saved ad, opens the text field from the first
  // render. The flag is needed for the cases that the value cannot show: an empty text, or a typed
  // name that is also listed.
  const isOther = writesOther || (value !== '' && !AD_COUNTRIES.includes(value))
  const [name, other] = [t('p2p.postAd.countryRegion'), t('p2p.postAd.countryOther')]
  const shown = isOther ? other : value || t('p2p.postAd.selectCountry')

  function choose(choice: string) {
    // Picking a listed country or the empty choice closes the text field again.
    setWritesOther(choice === OTHER)
    // Here `isOther` is still the state before this choice. Going from a listed country to "other"
    // empties the value so that the field starts blank, while choosing "other" again keeps the
    // text already typed.
    if (choice !== OTHER) onChange(choice)
    else if (!isOther) onChange('')
  }
  return (
    <Labelled label={<FieldLabel optional text={name} />}>
      <Selector framed name={`${name}: ${shown}`} onPress={() => setOpen(true)}>
        <Body style={[styles.chosen, !isOther && value === '' && styles.nothing]}>{shown}</Body>
      </Selector>
      {isOther && (
        <Input
          aria-label={other}
          placeholder={t('p2p.postAd.countryOtherPlaceholder')}
          autoCapitalize="words"
          maxLength={64}
          value={value}
          onChangeText={(typed) => {
            // The field stays open, even while the text happens to be a listed country.
            setWritesOther(true)
            onChange(typed)
          }}
        />
      )}
      <PickerList
        visible={open}
        title={name}
        onClose={() => setOpen(false)}
        options={[
          { value: '', label: t('mobile.p2p.countryNone') },
          ...AD_COUNTRIES.map((country) => ({ value: country, label: country })),
          { value: OTHER, label: other },
        ]}
        value={isOther ? OTHER : value}
        onSelect={choose}
      />
    </Labelled>
  )
}

const styles = StyleSheet.create({
  chosen: { flex: 1 },
  nothing: { color: colors.textMuted },
})
