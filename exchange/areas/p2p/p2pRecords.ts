import type Big from 'big.js'
import type { Person } from '../../people.ts'

/** How somebody appears to the others of the P2P market. */
export interface Trader {
  person: Person
  publicId: string
  name: string
  /** Path of a public picture, or nothing. */
  avatar: string
  isOnline: boolean
  registeredDays: number
  /** What they did before the exchange was opened. */
  past: { trades: number; completed: number; releaseSeconds: number; paySeconds: number }
  /** Ratings that others gave them, oldest first. */
  ratings: Rating[]
  /** Whom they don't want to trade with. */
  blocked: { id: number; person: Person; reason: string; at: number }[]
  merchant?: Merchant
}
export interface Rating {
  id: number
  by: Person
  isPositive: boolean
  comment: string
  at: number
}
/** Exists once somebody has applied. */
export interface Merchant {
  id: number
  name: string
  bio: string
  country: string
  avatar: string
  /** -1 rejected, 0 in review, 1 active, 3 suspended, 4 limited or closed, 5 frozen, 6 closing, 7 blocked. */
  status: number
  /** In USDT, taken out of the funding wallet. */
  bond: Big
  isReleased: boolean
  releaseRequestedAt?: number
  /** 0 normal, 1 silver, 2 gold, 3 diamond. */
  level: number
  type?: 'official' | 'super' | 'new'
  isVerified: boolean
}

/** An account that money can be sent to. */
export interface PaymentMethod {
  id: number
  owner: Person
  methodType: string
  accountName: string
  accountNumber: string
  bankName: string
  bankBranch: string
  swiftCode: string
  routingNumber: string
  qrCodeUrl: string
  label: string
  currency: string
  isDefault: boolean
  adminStatus: 'PENDING' | 'APPROVED' | 'REJECTED' | 'BLOCKED'
  blockedReason: string
  /** When its details were last changed. */
  changedAt: number
}

export interface Ad {
  id: number
  publicId: string
  owner: Person
  /** The owner sells crypto: `direction` 1. */
  sells: boolean
  coin: string
  fiat: string
  /** Fixed, in the fiat currency. */
  price: Big
  /** Per cent above the market price, instead of `price`. */
  floatRatio?: number | undefined
  total: Big
  /** What can still be traded, in the coin. */
  surplus: Big
  /** In the fiat currency; 0 is no limit. */
  min: Big
  max: Big
  /** Minutes to pay in. */
  dealTime: number
  remark: string
  autoReply: string
  country: string
  requireKyc: boolean
  requireRegisteredDays: number
  requireMinTrades: number
  methods: PaymentMethod[]
  isOnline: boolean
  isDeleted: boolean
  /** What it sells was taken out of its owner's wallet when it was posted. */
  isBacked?: boolean
  at: number
}

export interface Order {
  id: number
  number: string
  ad: Ad
  buyer: Person
  seller: Person
  coin: string
  fiat: string
  amount: Big
  price: Big
  /** What the buyer pays. */
  fiatAmount: Big
  /** 0 to be paid, 1 paid, 7 cancelled, 8 completed. */
  status: 0 | 1 | 7 | 8
  label?: 'REFUNDED' | 'EXPIRED'
  at: number
  payUntil: number
  /** The seller's account as it was when the order was made. */
  payTo?: { method: PaymentMethod; asAgreed: PaymentMethod }
  /** The exchange tells the account as it is now, not as it was agreed. */
  tellsLiveAccount?: boolean
  isPaying: boolean
  /** Why staff have frozen it; may be empty. */
  frozen?: string
  cancelReason: string
  request?: { by: Person; reason: string }
  proofs: { path: string; by: Person }[]
  ratedBy: Person[]
  messages: Message[]
  events: OrderEvent[]
}
export interface Message {
  id: number
  /** Left out for the exchange's own messages. */
  from?: Person
  to?: Person
  text: string
  picture?: string
  isRead: boolean
  at: number
}
export interface OrderEvent {
  id: number
  type: string
  by?: Person
  detail: string
  at: number
}

export interface Appeal {
  id: number
  number: string
  order: Order
  by: Person
  type: string
  content: string
  evidence: string[]
  status: 'PENDING' | 'REVIEWING' | 'RESOLVED' | 'REJECTED' | 'CLOSED'
  at: number
  decidedAt?: number
  adminNote: string
  answer?: { note: string; evidence: string[] }
}
