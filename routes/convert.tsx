export { ConvertScreen as default } from '#/features/spot/convert/ConvertScreen'
