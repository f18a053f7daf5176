/** Tells the exchange that an order was given on the phone. */
export const ORDER_SOURCE_MOBILE = { 'X-Order-Source': 'mobile' }
