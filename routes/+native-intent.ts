export { openLink as redirectSystemPath } from '#/core/shell/incomingLinks'
