/*
 * Builds the HTML document in which a chart is drawn, out of two script texts and a look. The
 * query loads both texts, and `chartText` writes them into the page. The scripts run in page
 * order: the library, then the global `look`, then `inside`, which needs both. The last script
 * posts 'libfail' if `__setData` is still missing by then, and leaves a function there that posts
 * it again at each call.
 */
import { queryOptions } from '@tanstack/react-query'
import { scriptValue } from '#/core/ui/webPageRules'
import type { ChartLook } from './types'

/**
 * Both texts go into script elements as they are, while the look passes through `scriptValue`. So
 * neither may contain a closing script tag, which would end its element early.
 */
export interface PackedChart {
  library: string
  inside: string
}

/** The charting library is large: in the browser it is fetched only once somebody looks at a chart. */
export const packedChartQuery = queryOptions({
  queryKey: ['market', 'packed-chart'],
  // A static import would tie the texts to this module's own loading. With both times infinite, a
  // loaded result neither turns stale nor leaves the cache.
  queryFn: async (): Promise<PackedChart> => (await import('./packed.json')).default,
  staleTime: Infinity,
  gcTime: Infinity,
})

/** The page that draws a chart. Its security policy keeps it from loading anything. */
export const chartText = ({ library, inside }: PackedChart, look: ChartLook): string => `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; script-src 'unsafe-inline'; style-src 'unsafe-inline'">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<title>Chart</title>
<style>
html, body { height: 100%; margin: 0; overflow: hidden; background: ${look.colors.background}; font-family: system-ui, sans-serif; -webkit-user-select: none; user-select: none; -webkit-tap-highlight-color: transparent; }
#chart, #badges { position: absolute; top: 0; left: 0; width: 100%; height: 100%; }
#badges { z-index: 5; overflow: hidden; pointer-events: none; }
button { position: absolute; left: 6px; display: flex; margin: 0; padding: 0; border: 1px solid; border-radius: 4px; font: bold 10px/16px system-ui, sans-serif; white-space: nowrap; transform: translateY(-50%); box-shadow: 0 1px 3px rgba(0, 0, 0, 0.35); }
/* At the left, the library's logo would lie under the badges. */
#tv-attr-logo { left: auto !important; right: 6px; }
button[hidden] { display: none; }
button::after { content: ''; position: absolute; top: -7px; right: -6px; bottom: -7px; left: -6px; }
button:active { opacity: 0.75; transform: translateY(-50%) scale(0.97); }
span { padding: 0 5px; }
span:first-child { border-radius: 3px 0 0 3px; }
span:last-child { border-radius: 0 3px 3px 0; font-family: monospace; }
span:empty { display: none; }
</style>
</head>
<body>
<div id="chart"></div>
<div id="badges"></div>
<script>${library}</script>
<script>var look = ${scriptValue(look)}</script>
<script>${inside}</script>
<script>if (!window.__setData) (window.__setData = function () { ReactNativeWebView.postMessage('libfail') })()</script>
</body>
</html>`
