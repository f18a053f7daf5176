export { CopyPortfolioScreen as default } from '#/features/copy-trading/portfolio/CopyPortfolioScreen'
