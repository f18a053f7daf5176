package com.norvanta.recents

import android.app.Activity
import android.app.ActivityManager
import android.content.Context
import android.content.Intent
import android.os.Build
import android.os.Bundle
import expo.modules.core.interfaces.Package
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/** The activity below each page that expo-web-browser shows. */
private const val BROWSER = "expo.modules.webbrowser.BrowserProxyActivity"

/**
 * People leave the app to write down a new key or an authenticator's secret. Android would keep a picture of that screen,
 * and of their balances, in its list of recent apps. Screenshots that somebody takes stay possible.
 */
class RecentsPackage : Package {
  override fun createReactActivityLifecycleListeners(activityContext: Context): List<ReactActivityLifecycleListener> =
    listOf(
      object : ReactActivityLifecycleListener {
        override fun onCreate(activity: Activity, savedInstanceState: Bundle?) {
          if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) activity.setRecentsScreenshotEnabled(false)
          onNewIntent(activity.intent)
        }

        /**
         * A sign-in or an identity check in the browser ends with a link into the app. Its page would stay open, and Android
         * would show it again in place of the next one.
         */
        override fun onNewIntent(intent: Intent?): Boolean {
          if (intent?.data != null)
            (activityContext.getSystemService(Context.ACTIVITY_SERVICE) as ActivityManager).appTasks
              .filter { it.taskInfo.baseIntent.component?.className == BROWSER }
              .forEach { it.finishAndRemoveTask() }
          return false
        }
      }
    )
}
