/*
 * Checks the merchant rules from raw server records up to what the pages would show. The records
 * pass through `mapMerchantInfo` first, so the tables cover the reading of fields as well as the
 * gates. The first table sets the application page beside the dashboard for the same record,
 * because the two differ in several states. The rest covers the claim date and the request built
 * from a draft.
 */
import { mapMerchantInfo } from './merchantInfo'
import { applicationGate, dashboardView, merchantRequest, draftOf } from './merchantRules'

const merchant = { isMerchant: '1', bond: '500' }

test.each([
  [{}, 'form', 'locked'],
  [{ isMerchant: 1, status: 1 }, 'form', 'locked'],
  [{ status: '-1' }, 'form after a rejection', 'locked'],
  [{ status: 0 }, 'in review', 'in review'],
  [{ status: 2 }, 'in review', 'locked'],
  [{ status: 3 }, 'Suspended', 'open suspended'],
  [{ status: 3, releasePending: true }, 'Closing', 'open closing'],
  [{ status: 3, releaseRequestedAt: '2026-01-01 00:00:00' }, 'Suspended', 'open closing'],
  [{ status: 6 }, 'Closing', 'open closing'],
  [{ status: 4, released: true, bond: 5 }, 'Closed, form', 'locked'],
  [{ status: 4, released: false, bond: 0 }, 'Limited', 'Limited'],
  [{ status: 4, bond: 0 }, 'Closed, form', 'locked'],
  [{ status: 4 }, 'Limited', 'locked'],
  [{ status: 5 }, 'Frozen', 'Frozen'],
  [{ status: 7 }, 'Blocked', 'Blocked'],
  [{ ...merchant, status: 1 }, 'form', 'open held'],
  [{ ...merchant, status: 5 }, 'form', 'open'],
  [{ ...merchant, status: 3 }, 'form', 'open suspended'],
])('%j: the application shows "%s", the dashboard "%s"', (record, application, dashboard) => {
  const info = mapMerchantInfo(record)
  const { isInReview, wasRejected, restriction, isFormClosed } = applicationGate(info)
  // Falsy parts are dropped and `String` joins the rest with a comma: a released bond at status 4
  // leaves ['Closed', 'form'], which becomes 'Closed, form' below.
  const shown = isInReview
    ? 'in review'
    : [restriction, !isFormClosed && (wasRejected ? 'form after a rejection' : 'form')].filter(Boolean)
  expect(String(shown).replace(',', ', ')).toBe(application)

  const view = dashboardView(info)
  const page = {
    restricted: () => 'restriction' in view && view.restriction,
    locked: () => ('isInReview' in view && view.isInReview ? 'in review' : 'locked'),
    open: () => ['open', 'bondCard' in view && view.bondCard].filter(Boolean).join(' '),
  }[view.kind]
  expect(page()).toBe(dashboard)
})

/**
 * Months count from zero, so this is 10 January. In the second row 2.5 is no whole number of days
 * and 7 is used: 3 + 7 = 10. In the third, 8 + 2 = 10.
 */
const at = Date.UTC(2026, 0, 10)
test.each([
  [{ eligibleFinalizeAt: '2026-01-10 00:00:00' }, at],
  [{ releaseRequestedAt: '2026-01-03 00:00:00', timelockDays: 2.5 }, at],
  [{ releaseRequestedAt: '2026-01-08T00:00:00Z', timelockDays: '2' }, at],
  [{ eligibleFinalizeAt: 'soon', releaseRequestedAt: '2026-01-03 00:00:00' }, undefined],
  [{}, undefined],
])('the bond of %j can be claimed from %s', (record, time) => {
  expect(mapMerchantInfo(record).claimableAt).toBe(time)
})

// `toEqual` treats an undefined field like an absent one.
test('an emptied logo or text is sent as an empty text; a country that was never set is left out', () => {
  const info = mapMerchantInfo({ id: 0, merchantName: 'Dana', bio: 'Fast', avatar: '/upload/1.png' })
  const request = merchantRequest({ ...draftOf(info), bio: ' ', logo: '' }, info)
  expect(request).toEqual({ name: 'Dana', bio: '', logo: '', country: undefined, id: undefined })
})
