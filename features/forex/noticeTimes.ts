/** Notices stay longer in the forex terminal than elsewhere: an order's has its side, lots, instrument and price. */
export const noticeTimes = { successMs: 3500, failureMs: 5000 }
