/*
 * Opens small sets of screens in the real navigation and checks what the frame around each one
 * keeps, hides or begins anew. Most cases type a text, cover the screen with another, change
 * something and come back: the text still in the input tells whether the component lived on. The
 * session store and the two small stores made here let a test change things from outside while a
 * screen is covered.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { useState } from 'react'
import { create } from 'zustand'
import { useStepBack } from '#/core/actions/useStepBack'
import { Input } from '#/core/inputs/Input'
import { SearchInput } from '#/core/inputs/SearchInput'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useSession } from '#/core/session/session'
import { exchange, fill, openScreen, press } from '#/core/testing/openScreen'
import { Button } from '#/core/ui/Button'
import { Text } from '#/core/ui/text'
import { TabsLayout } from './TabsLayout'

/**
 * The note is plain component state, so it is empty again whenever this is mounted anew.
 */
function Sheet() {
  const [note, setNote] = useState('')
  return (
    <>
      <Input aria-label="Note" value={note} onChangeText={setNote} />
      <Button title="Details" onPress={() => router.push('/more')} />
    </>
  )
}
/**
 * `visible` never changes here: when the sheet goes, it is because its screen is covered, not
 * because its owner closed it.
 */
const Home = () => (
  <BottomSheet visible title="Order" onClose={() => undefined}>
    <Sheet />
  </BottomSheet>
)

test('a sheet makes way for the screen opened from it, and is as it was afterwards', async () => {
  await openScreen({ index: Home, more: () => <Text>All of it</Text> }, { signedIn: false })
  await fill('Note', 'patient')
  await press('Details')
  await screen.findByText('All of it')
  expect(screen.queryByText('Order')).toBeNull()
  await act(async () => router.back())
  await screen.findByText('Order')
  expect(screen.getByLabelText('Note')).toHaveProp('value', 'patient')
})

test('an impatient second tap, handed to the old screen after the new one has come, opens nothing', async () => {
  await openScreen({ notes: Sheet, more: () => <Text>All of it</Text> }, { signedIn: false })
  const button = await screen.findByRole('button', { name: 'Details' })
  // Climbs from the button to the root and reports whether any view on the way would claim the
  // touch before the button gets it. The walk ends with false above the root.
  const isRefused = (view: typeof button | null): boolean =>
    view !== null &&
    (view.props.onStartShouldSetResponderCapture?.({ nativeEvent: {}, touchHistory: {} }) ||
      isRefused(view.parent))
  // From here the pause after a move ends only when the test advances the clock, so the refusal
  // can be seen while it lasts.
  jest.useFakeTimers()
  expect(isRefused(button)).toBe(false)
  await press('Details')
  expect(isRefused(button)).toBe(true)
  await act(() => jest.advanceTimersByTimeAsync(300))
  expect(isRefused(button)).toBe(false)
})

/**
 * Outside the component, so that a test can close the sheet while its tab is covered.
 */
const useOpen = create<boolean>(() => true)

/**
 * Sets its title from inside, as screens do, which lets a test check that the title outlives a
 * fresh start of the screen.
 */
const Notes = () => (
  <>
    <Stack.Screen options={{ title: 'Notes' }} />
    <Sheet />
  </>
)
const signIn = () =>
  useSession.getState().establish(String(exchange.tell('sign-in', { email: 'secure@norvanta.example' })))

// The last column is the text found on return. The first two changes end a session, which empties
// the screen; a guest's login ends none, so the text stays.
test.each([
  ['another account takes over', true, signIn, ''],
  ['the session ends', true, () => useSession.getState().expire(), ''],
  ['a guest logs in', false, signIn, 'mine'],
])('text on a covered screen is kept only for its author: %s', async (_what, signedIn, change, left) => {
  await openScreen({ notes: Notes, more: () => <Text>All of it</Text> }, { signedIn })
  await fill('Note', 'mine')
  await press('Details')
  await act(async () => change())
  await act(async () => router.back())
  expect(await screen.findByLabelText('Note')).toHaveProp('value', left)
  // The old screen takes its title along when it goes. Had the new one come before that, the title
  // would be missing here.
  expect(JSON.stringify(screen.toJSON())).toContain('"title":"Notes"')
})

test('a link back to a screen closes a search above it, and a form that was sent, but no typed text', async () => {
  const useLater = create(() => false)
  const More = () => {
    // One state feeds both Search and Reply, so what tells them apart is the input that was typed
    // into, not the value.
    const [text, setText] = useState('')
    const [rename, setRename] = useState<string | undefined>('')
    const isLater = useLater()
    useStepBack(isLater ? () => useLater.setState(false) : undefined)
    return (
      <>
        <SearchInput aria-label="Search" value={text} onChangeText={setText} />
        {!isLater && <Input aria-label="Reply" value={text} onChangeText={setText} />}
        <Button title="Send" onPress={() => setText('')} />
        {rename !== undefined && <Input aria-label="Name" value={rename} onChangeText={setRename} />}
        <Button title="Rename" onPress={() => setRename(undefined)} />
        <Button title="Notes" onPress={() => router.push('/feedback')} />
      </>
    )
  }
  await openScreen({ feedback: Notes, more: More, support: () => <Text>Support</Text> }, { signedIn: false })
  const note = async () => (await screen.findByLabelText('Note')).props.value
  await fill('Note', 'mine')
  await press('Details')
  await fill('Search', 'BTC')
  // Reply shows "BTC" as well, but nobody typed there: the link returns to the first Notes, which
  // still holds its text.
  await press('Notes')
  expect(await note()).toBe('mine')
  await press('Details')
  await fill('Reply', 'typed')
  await fill('Name', 'typed')
  // Send empties Reply and Rename removes Name, so no typed text is left to protect and the link
  // goes back again.
  await press('Send')
  await press('Rename')
  await press('Notes')
  expect(await note()).toBe('mine')
  await press('Details')
  await fill('Reply', 'typed')
  await fill('Name', 'typed')
  // This time only Name is done with. Reply still holds its text, so the link opens a second
  // Notes, with an empty note, above this screen.
  await press('Rename')
  await press('Notes')
  expect(await note()).toBe('')
  await fill('Note', 'mine')
  await press('Details')
  await fill('Reply', 'typed')
  await act(async () => router.push('/support'))
  // The answer that opens the next step may come while another page is in front.
  await act(async () => useLater.setState(true))
  await act(async () => router.back())
  await press('Notes')
  // The later step no longer draws Reply, but a step back could bring it up again with its text.
  // The screen therefore stays, and the link opens another new page.
  expect(await note()).toBe('')
  await act(async () => router.back())
  // Drawing Reply again shows that its text was kept all along.
  await act(async () => useLater.setState(false))
  expect(await screen.findByLabelText('Reply')).toHaveProp('value', 'typed')
})

// The last column lists the notes found on return: one with its text, none when the sheet is
// closed, or an empty one when the tab began anew.
test.each([
  ['nothing has happened', () => undefined, ['mine']],
  ['it was closed from below', () => useOpen.setState(false), []],
  ['the session ends', () => useSession.getState().expire(), ['']],
])('back from another screen, a tab’s sheet is up to date after %s', async (_what, change, left) => {
  // The store outlives a case, and the second one leaves it closed.
  useOpen.setState(true)
  const Tab = () => (
    <BottomSheet visible={useOpen()} title="Order" onClose={() => undefined}>
      <Sheet />
    </BottomSheet>
  )
  const more = () => <Text>All of it</Text>
  // The tab bar looks up a route for each of its five names, so the other four need a screen too.
  const others = Object.fromEntries(
    ['markets', 'trade', 'futures', 'wallet'].map((name) => [`(tabs)/${name}`, more]),
  )
  await openScreen({ '(tabs)/_layout': TabsLayout, '(tabs)/index': Tab, ...others, more }, { at: '/' })
  await fill('Note', 'mine')
  await press('Details')
  await screen.findByText('All of it')
  await act(async () => change())
  expect(screen.queryByLabelText('Note')).toBeNull()
  await act(async () => router.back())
  // Hidden inputs count as well, so an empty list means that the sheet is gone and not merely out
  // of sight.
  const notes = () => screen.queryAllByLabelText('Note', { includeHiddenElements: true })
  await waitFor(() => expect(notes().map(({ props }) => props.value)).toEqual(left))
})

test('a screen that fails to render can be left or tried again, and the others go on', async () => {
  // React logs errors that a boundary catches, and these are expected.
  jest.spyOn(console, 'error').mockImplementation(() => undefined)
  // Read at each render, so changing it lets "Try Again" succeed on the same screen.
  let broken = true
  const Fragile = () => {
    if (broken) throw new Error('nothing here')
    return <Text>Drawn</Text>
  }
  await openScreen({ index: () => <Text>Welcome</Text>, more: Fragile }, { signedIn: false })
  await act(async () => router.push('/more'))
  await screen.findByText('Something went wrong')
  await press('Go Home')
  await screen.findByText('Welcome')

  await act(async () => router.push('/more'))
  await screen.findByText('Something went wrong')
  broken = false
  await press('Try Again')
  await screen.findByText('Drawn')
})
