/*
 * Checks how raw rows become appeals and who may answer them, without any screen.
 */
import { mapDetail, mayRespond } from './appealRecord'

test('an appeal has its pictures in one of two lists, and waits for the accused', () => {
  // Splitting at the commas gives three parts; the blank one is dropped and the others trimmed.
  // `evidenceUrls` is ignored, because the first list has pictures.
  const appeal = mapDetail({ id: '4', evidenceImages: ' /a.png,, /b.png', evidenceUrls: '/c.png' })
  expect(appeal).toMatchObject({
    id: '4',
    status: 'PENDING',
    evidence: ['/a.png', '/b.png'],
    evidenceSlot: 'img',
  })
  expect(mapDetail({ evidenceUrls: ['/c.png'] })).toMatchObject({
    evidence: ['/c.png'],
    evidenceSlot: 'evidence',
  })
  const may = (fields: Record<string, unknown>) => mayRespond(mapDetail(fields))
  expect([
    may({}),
    may({ status: 'REVIEWING' }),
    may({ status: 'CLOSED' }),
    may({ hasResponded: true }),
  ]).toEqual([true, true, false, false])
})
