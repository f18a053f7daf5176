export { LaterScreen as default } from '#/core/gates/LaterScreen'
