import { requireOptionalNativeModule } from 'expo'

interface Phone {
  /** The web view is an app of its own: its owner may have switched it off, or the store may just be updating it. */
  hasWebView(): boolean
  /** Without this, cookies of one account would go along with the requests of the next. */
  forgetCookies(): Promise<void>
}

/** The functions of `modules/phone`, which browsers and tests don't have. */
export const phone = requireOptionalNativeModule<Phone>('NorvantaPhone')
