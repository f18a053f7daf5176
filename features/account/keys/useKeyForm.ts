/*
 * Holds the fields of the form that creates or changes an API key, and saves them. The texts to
 * send are derived from the fields at each render, and comparing them with the stored key decides
 * whether a code is needed. submit stops at the first field at fault, and otherwise runs the save,
 * whose result goes to onSaved. The fields take their values from editingKey at the first render
 * only, so another key needs a fresh mount.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { useSecondFactor } from '#/features/account/useSecondFactor'
import { apiKeysQuery, saveApiKey, type ApiKeyRecord, type CreatedApiKey } from './apiKeyQueries'
import { editablePerms, listed, widensPrivilege, widensReach } from './apiKeyRules'

export const SAVE_KEY = 'save-api-key'

/** A new key, or a change of one. A change needs a code only when it widens what the key may do, or from where. */
export function useKeyForm(editingKey: ApiKeyRecord | undefined, onSaved: (created?: CreatedApiKey) => void) {
  const { t } = useTranslation()
  const [label, setLabel] = useState(editingKey?.label ?? '')
  // A key with "Read,Withdraw" starts with "Read" alone. If nothing grantable is left, submit
  // refuses until a permission is chosen.
  const [chosen, setChosen] = useState(editingKey ? editablePerms(editingKey.permissions) : ['Read'])
  const [addresses, setAddresses] = useState(listed(editingKey?.ipWhitelist).join('\n'))
  const factor = useSecondFactor('apiKey')

  const permissions = chosen.join(',')
  // Spaces, line breaks and semicolons count as commas, and empty parts drop out: "a; b,,c" is
  // sent as "a,b,c".
  const ipWhitelist = listed(addresses.replace(/[\s;]+/g, ',')).join(',')
  // Compared with the stored key, so taking back a change in the form also takes back the need for
  // a code.
  const widens =
    !editingKey ||
    widensPrivilege(editingKey.permissions, permissions) ||
    widensReach(editingKey.ipWhitelist, ipWhitelist)

  const save = useAction({
    name: SAVE_KEY,
    title: ({ label: named }) => ofSubject(t('account.apiKeys.managementTitle'), named, t),
    send: saveApiKey,
    failureText: t(editingKey ? 'account.apiKeys.failedUpdate' : 'account.apiKeys.failedCreate'),
    refresh: (cache) => cache.invalidateQueries(apiKeysQuery),
    onFailure: factor.askAnew,
    onSuccess: onSaved,
  })

  return {
    label,
    setLabel,
    chosen,
    togglePerm: (name: string) =>
      setChosen((now) => (now.includes(name) ? now.filter((other) => other !== name) : [...now, name])),
    addresses,
    setAddresses,
    needsTotp: factor.asksAuthenticator && widens,
    code: factor.codes.authenticator,
    setCode: factor.setCode('authenticator'),
    busy: save.busy,
    problem: save.problem,
    submit() {
      if (label.trim() === '') return save.refuse(t('account.apiKeys.labelRequired'))
      if (chosen.length === 0) return save.refuse(t('account.apiKeys.selectPermission'))
      // The code is required and sent under the same condition, so an edit that widens nothing
      // goes out without one, even if one was typed.
      if (widens && factor.missing) return save.refuse(t('account.apiKeys.twoFaPlaceholder'))
      return save.run({
        ...(editingKey && { id: editingKey.id }),
        label: label.trim(),
        permissions,
        ipWhitelist,
        ...(widens && factor.fields),
      })
    },
  }
}
