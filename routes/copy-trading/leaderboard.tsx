export { CopyDiscoverScreen as default } from '#/features/copy-trading/discover/CopyDiscoverScreen'
