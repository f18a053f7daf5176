import { fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { DialogCard } from '#/core/overlays/DialogCard'
import { OverlayHost } from '#/core/overlays/Overlay'
import { BareField } from './BareField'

// The real field, and what it tells Android.
const mockRewrite = jest.fn()
jest.unmock('react-native/Libraries/Components/TextInput/TextInput')
jest.mock('react-native/Libraries/Components/TextInput/AndroidTextInputNativeComponent', () => ({
  ...jest.requireActual<object>(
    'react-native/Libraries/Components/TextInput/AndroidTextInputNativeComponent',
  ),
  Commands: { setTextAndSelection: mockRewrite },
}))

function Sheet() {
  const [sum, setSum] = useState('12500')
  return (
    <DialogCard visible title="Pay" onClose={jest.fn()}>
      <BareField aria-label="Sum" keyboardType="decimal-pad" value={sum} onChangeText={setSum} />
    </DialogCard>
  )
}

test('what is typed in a sheet is not written anew, or the caret would lose its place', async () => {
  await render(<Sheet />, { wrapper: OverlayHost })
  await fireEvent(screen.getByLabelText('Sum'), 'change', { nativeEvent: { text: '1500', eventCount: 2 } })
  expect(screen.getByLabelText('Sum')).toHaveProp('value', '1500')
  expect(mockRewrite).not.toHaveBeenCalled()
})
