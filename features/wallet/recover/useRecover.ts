/*
 * Holds the state of the recovery form and sends it. The pasted text is reduced to a hash, the
 * network follows from the loaded list and the user's choice, and useAction runs the request and
 * reports its outcome. A success stores what was found and empties the fields.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { shortAddr, unbroken } from '#/core/format/text'
import { useQueryInFront } from '#/core/session/useQueryInFront'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { readRecoverResult, recoverNetworksQuery, type RecoverResult } from './recoverQueries'

/** Users may copy the URL of a blockchain explorer's page: its longest part is the hash. TON's may end with "=". */
const hashIn = (pasted: string): string =>
  /^https?:/i.test(pasted)
    ? pasted
        .split(/[/?#&]|=(?=\w)/)
        .reduce((longest, part) => (part.length > longest.length ? part : longest))
    : pasted

export function useRecover(link: { coin?: unknown }) {
  const { t } = useTranslation()
  // A link with "usdt" gives "USDT", one without a coin gives "ETH". It is read once, on the first
  // render.
  const [coin, setCoin] = useState(() => readText(link.coin).toUpperCase() || 'ETH')
  const [chosen, setChosen] = useState<number>()
  const [hash, setHash] = useState('')
  // Derived on each render, so the field keeps the pasted text. Of an explorer's URL the longest
  // part between its separators remains.
  const pureHash = hashIn(unbroken(hash))
  const [amount, setAmount] = useState('')
  const [result, setResult] = useState<RecoverResult>()

  const networks = useQueryInFront(recoverNetworksQuery(coin))
  const ids = (networks.data ?? []).flatMap(({ network }) => network?.id ?? [])
  // The first network is the default until one is chosen. Storing it at once keeps it selected
  // when the list is reordered; if it disappears, the first of the rest takes over. The next
  // render finds both equal, so this doesn't loop.
  const networkId = ids.find((id) => id === chosen) ?? ids[0]
  if (networkId !== chosen) setChosen(networkId)

  const { busy, problem, success, run, clear } = useAction({
    name: 'recover-deposit',
    about: coin,
    typed: [hash, amount],
    send: (txHash: string) => apiPost('/uc/deposit/recover', { txHash, networkId: `${networkId}` }),
    refresh: moneyMoved,
    failureText: t('wallet.recover.errRecoveryFailed'),
    successMs: Infinity,
    title: (txHash) => ofSubject(t('wallet.recover.title'), shortAddr(txHash), t),
    successText: () => t('wallet.recover.depositRecoveredMsg'),
    clearForm(found) {
      setResult(readRecoverResult(found, coin))
      setHash('')
      setAmount('')
    },
  })

  return {
    coin,
    networks,
    networkId,
    hash,
    amount,
    busy,
    problem,
    success,
    result,
    ready: pureHash !== '' && networkId !== undefined,
    pickCoin: (next: string) => {
      setCoin(next)
      // Two coins may share a network id. Forgetting it lets the new coin start with its own first
      // network, while picking the same coin again keeps the choice.
      if (next !== coin) setChosen(undefined)
      setResult(undefined)
      clear()
    },
    pickNetwork: setChosen,
    typeHash: setHash,
    typeAmount: setAmount,
    doRecover: () => {
      // Drops the earlier find first, so it can't appear beside the outcome of the new request.
      setResult(undefined)
      run(pureHash)
    },
  }
}
