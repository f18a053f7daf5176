export { LaterScreen as default } from '#/core/ui/LaterScreen'
