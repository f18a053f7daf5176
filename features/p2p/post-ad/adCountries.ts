/** Countries are shown and sent by these names, in every language. */
export const AD_COUNTRIES: readonly string[] = [
  'Argentina, Australia, Austria, Bangladesh, Belgium, Brazil, Bulgaria, Canada, Chile, Colombia, Croatia, Cyprus',
  'Czechia, Denmark, Egypt, Estonia, Finland, France, Germany, Ghana, Greece, Hong Kong, Hungary, Iceland, India',
  'Indonesia, Ireland, Israel, Italy, Japan, Kazakhstan, Kenya, Latvia, Lithuania, Luxembourg, Malaysia, Malta',
  'Mexico, Morocco, Netherlands, New Zealand, Nigeria, Norway, Pakistan, Peru, Philippines, Poland, Portugal, Qatar',
  'Romania, Saudi Arabia, Singapore, Slovakia, Slovenia, South Africa, South Korea, Spain, Sri Lanka, Sweden',
  'Switzerland, Taiwan, Thailand, Turkey, UAE, Uganda, Ukraine, United Kingdom, United States, Uruguay, Vietnam',
]
  .join(', ')
  .split(', ')
