import { gone, got, type Deed } from '../deed.ts'

const loan = '/uc/loan/collateral'

export default [
  {
    name: 'loan borrow',
    at: '/loans',
    sends: `${loan}/create`,
    done: got('LOAN_BORROW'),
    told: /Loan created|borrowed/,
    steps: [
      'Borrow against BTC',
      ['Collateral (BTC)', '0.01'],
      { see: /^\$[45]\d\d\.\d\d$/ },
      ['Borrow (USDT)', '100.#'],
      'Borrow',
      'in front: Borrow',
    ],
  },
  {
    name: 'loan repay',
    at: '/loans/my-loans',
    sends: `${loan}/repay`,
    done: (exchange) => gone('LOAN_REPAY_PARTIAL')(exchange) + gone('LOAN_REPAY_FULL')(exchange),
    told: /repaid on loan/,
    steps: [/^Repay #/, ['Amount', '5.#'], 'Repay', 'in front: Confirm'],
  },
  {
    name: 'loan collateral',
    at: '/loans/my-loans',
    sends: `${loan}/add-collateral`,
    // Coins are locked when a loan is made, too.
    done: (exchange) => gone('COLLATERAL_LOCKED')(exchange) - got('LOAN_BORROW')(exchange),
    told: /added to loan/,
    steps: [/^Add collateral #/, ['Amount', '0.001#'], 'Add collateral', 'in front: Confirm'],
  },
] satisfies Deed[]
