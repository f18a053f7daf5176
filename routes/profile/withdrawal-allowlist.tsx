export { WithdrawalAllowlistScreen as default } from '#/features/account/allowlist/WithdrawalAllowlistScreen'
