package com.norvanta.phone

import android.webkit.CookieManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** What the app asks of the phone, and no package tells. */
class PhoneModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("NorvantaPhone")

    // Without Android's web view, this fails like the creation of a view. There nobody could catch it, and the app would end.
    Function("hasWebView") { runCatching { CookieManager.getInstance() }.isSuccess }

    // The app's requests and its web view share these. Unless they are written down at once, they would be back after a start.
    AsyncFunction("forgetCookies") {
      CookieManager.getInstance().removeAllCookies(null)
      CookieManager.getInstance().flush()
    }
  }
}
