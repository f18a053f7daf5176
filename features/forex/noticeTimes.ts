/** How long the notices of the forex terminal stay: longer than others, since they name prices and lots. */
export const noticeTimes = { successMs: 3500, failureMs: 5000 }
