import { TRADINGVIEW_DOMAINS, TRADINGVIEW_WIDGET_SCRIPT } from '#/core/api/config'
import { isWithin } from '#/core/platform/domains'
import { palettes } from '#/core/theme/theme'
import { scriptValue } from '#/core/ui/webPageRules'

/** Whether the hosted chart's page may open an address: only `about:blank` and the charting service's are allowed. */
export function isTradingViewUrl(address: string): boolean {
  return address === 'about:blank' || isWithin(address, TRADINGVIEW_DOMAINS)
}

interface HostedChart {
  tvSymbol: string
  interval: string
  hideLegend: boolean
  dark: boolean
  background: string
  /** Shown when the service cannot be reached. */
  unavailable: string
}

/** The page that asks the charting service for its widget. */
export function hostedChartText(chart: HostedChart): string {
  const theme = chart.dark ? 'dark' : 'light'
  const options = {
    container_id: 'tvchart',
    symbol: chart.tvSymbol,
    interval: chart.interval,
    theme,
    style: '1',
    locale: 'en',
    timezone: 'Etc/UTC',
    autosize: true,
    hide_top_toolbar: true,
    hide_side_toolbar: true,
    hide_legend: chart.hideLegend,
    allow_symbol_change: false,
    save_image: false,
    withdateranges: false,
    details: false,
    hotlist: false,
    calendar: false,
    studies: [],
    backgroundColor: chart.background,
    gridColor: chart.dark ? 'rgba(255,255,255,0.04)' : 'rgba(0,0,0,0.06)',
  }
  return `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<title>Chart</title>
<style>
html, body, #tvchart { height: 100%; margin: 0; overflow: hidden; background: ${chart.background}; }
p { margin: 0; padding-top: 40vh; color: ${palettes[theme].textMuted}; font: 13px system-ui, sans-serif; text-align: center; }
</style>
</head>
<body>
<div id="tvchart"></div>
<script src="${TRADINGVIEW_WIDGET_SCRIPT}"></script>
<script>
if (window.TradingView) new TradingView.widget(${scriptValue(options)})
else document.getElementById('tvchart').appendChild(document.createElement('p')).textContent = ${scriptValue(chart.unavailable)}
</script>
</body>
</html>`
}
