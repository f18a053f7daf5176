package com.norvanta.phone

import android.app.Activity
import android.content.Context
import android.graphics.Rect
import android.os.Build
import android.os.Bundle
import android.view.View
import com.facebook.react.uimanager.util.ReactFindViewUtil
import expo.modules.core.interfaces.Package
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/** What the app's window asks of Android, from its start on. */
class WindowPackage : Package {
  override fun createReactActivityLifecycleListeners(activityContext: Context): List<ReactActivityLifecycleListener> =
    listOf(
      object : ReactActivityLifecycleListener {
        override fun onCreate(activity: Activity, savedInstanceState: Bundle?) {
          // People leave the app to write down a new key or an authenticator's secret. Android would keep a picture of
          // that screen, and of their balances, in its list of recent apps. Screenshots that somebody takes stay possible.
          if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) activity.setRecentsScreenshotEnabled(false)

          // expo-splash-screen fades the splash screen out itself. On Android 12 and 13 that ends the app with a crash
          // when the user leaves during the splash screen. Without its listener the system removes the screen.
          if (Build.VERSION.SDK_INT in Build.VERSION_CODES.S..Build.VERSION_CODES.TIRAMISU) {
            activity.splashScreen.clearOnExitAnimationListener()
          }

          ReactFindViewUtil.addViewsListener(SliderDrags, setOf("slider"))
        }
      }
    )
}

/**
 * Where a swipe from the edge goes back, it would also take the drag of a slider whose thumb stands there. Sliders keep
 * their drags: `core/inputs/useSlide` gives them their id.
 */
private object SliderDrags : ReactFindViewUtil.OnMultipleViewsFoundListener, View.OnLayoutChangeListener {
  // Runs again when properties of the view change. Android adds the same listener only once.
  override fun onViewFound(view: View, nativeId: String) = view.addOnLayoutChangeListener(this)

  override fun onLayoutChange(
    view: View, left: Int, top: Int, right: Int, bottom: Int, oldLeft: Int, oldTop: Int, oldRight: Int, oldBottom: Int
  ) {
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.Q) return
    view.systemGestureExclusionRects = listOf(Rect(0, 0, right - left, bottom - top))
  }
}
