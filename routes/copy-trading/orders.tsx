export { CopyOrdersScreen as default } from '#/features/copy-trading/orders/CopyOrdersScreen'
