export { FuturesReportScreen as default } from '#/features/futures/report/FuturesReportScreen'
