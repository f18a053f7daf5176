/*
 * Raw server rows go through the mapping, and the mapped messages through the filter, to fix how
 * differing field names, odd values and HTML are treated.
 */
import { filterMessages, mapMessage } from './messageRules'

test('messages are read whichever service wrote them', () => {
  // The first row has a read value other than 1 and an unknown media kind, the second uses the
  // other field names, and the third has a fractional media id and no category.
  const rows = [
    { id: 1, title: '', category: ' Promotion ', isRead: 2, mediaId: 12, mediaKind: 'VIDEO' },
    { id: 2, category: 'NEWS', status: 1, media_id: '12', media_kind: 'photo' },
    { id: 3, isRead: 'true', mediaId: 2.5, mediaKind: 'PHOTO' },
  ]
  expect(
    rows.map(mapMessage).map((message) => {
      const { title, categoryKey, isRead, attachment } = message
      return [title, categoryKey, isRead, attachment?.mediaKind]
    }),
  ).toEqual([
    ['', 'promotion', false, undefined],
    [undefined, 'other', true, 'PHOTO'],
    [undefined, 'system', false, undefined],
  ])
})

test('a search looks at the words, not at the tags around them', () => {
  const messages = [
    { id: 1, title: 'News', content: 'Your <b>Deposit</b> is there', category: 'TRADING' },
    { id: 2, title: 'Deposits', content: '<b>open</b>' },
  ].map(mapMessage)
  // The type drops the first parameter of `filterMessages`, so the helper keeps accepting the same
  // tab and search arguments as the function itself.
  const found = (
    ...choice: Parameters<typeof filterMessages> extends [unknown, ...infer Rest] ? Rest : never
  ) => filterMessages(messages, ...choice).map(({ id }) => id)
  // The space before the word is ignored, and so is the capital in the messages.
  expect(found('all', ' deposit')).toEqual(['1', '2'])
  expect(found('trading', 'deposit')).toEqual(['1'])
  expect(found('all', '  ')).toEqual(['1', '2'])
  expect(found('all', '<b>')).toEqual([])
})
