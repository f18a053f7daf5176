export { FullscreenChartScreen as default } from '#/market-data/FullscreenChartScreen'
