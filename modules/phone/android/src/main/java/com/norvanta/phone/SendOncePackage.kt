package com.norvanta.phone

import android.app.Application
import android.content.Context
import android.os.SystemClock
import com.facebook.react.modules.network.OkHttpClientProvider
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import java.io.IOException
import java.net.ConnectException
import java.net.InetAddress
import java.net.Socket
import java.net.UnknownHostException
import java.util.concurrent.Executors
import java.util.concurrent.FutureTask
import java.util.concurrent.TimeUnit
import okhttp3.Call
import okhttp3.ConnectionPool
import okhttp3.Dispatcher
import okhttp3.Dns
import okhttp3.Interceptor
import okhttp3.OkHttpClient
import okhttp3.Protocol
import okhttp3.Request
import okhttp3.RequestBody
import okhttp3.RequestBody.Companion.toRequestBody
import okhttp3.Response
import okio.Buffer
import okio.BufferedSink

/**
 * Android's HTTP client quietly sends a request again when its connection breaks before the answer: an order or a
 * withdrawal would then happen twice. With this, whatever changes something is sent once, and the app hears of the failure.
 */
class SendOncePackage : Package {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> =
    listOf(
      object : ApplicationLifecycleListener {
        override fun onCreate(application: Application) {
          OkHttpClientProvider.setOkHttpClientFactory {
            // No cache: balances and personal data would stay on the phone after signing out.
            val client =
              OkHttpClientProvider.createClientBuilder(application, 0)
                .dns(TimedDns)
                // Where the Wi-Fi's IPv6 is broken, the client would wait minutes for the first of a host's addresses.
                .connectTimeout(4, TimeUnit.SECONDS)
                // On a slow line, an order waits behind what Android has taken of a photo, and its answer behind what is
                // under way of pictures: as much as these buffers hold.
                .addNetworkInterceptor { chain ->
                  val socket = chain.connection()!!.socket()
                  // Otherwise Android takes far more of a photo, and sends the second half of an order only once the first has
                  // arrived.
                  socket.tcpNoDelay = true
                  socket.sendBufferSize = 32_768
                  socket.receiveBufferSize = 262_144
                  (chain.request().body as? OneShot)?.socket = socket
                  chain.proceed(chain.request())
                }
                .build()
            client.newBuilder()
              .addInterceptor(SendOnce(client))
              // By default, a host gets only five requests at a time: an order would have to wait behind pictures, or, on a line
              // without data, behind the reads of every page that was open a moment ago.
              .dispatcher(Dispatcher().apply { maxRequestsPerHost = maxRequests })
              // After a silent change of network, the client would go on using the dead connection for minutes.
              .pingInterval(15, TimeUnit.SECONDS)
              .build()
          }
        }
      }
    )
}

/**
 * Where a line has bars but no data, Android looks for the exchange's address for 20 seconds, and nothing can cancel that.
 * After 10 the search goes on alone, and the app hears within its own limit (`core/api/send`) that nothing was sent.
 */
private object TimedDns : Dns {
  override fun lookup(hostname: String): List<InetAddress> {
    val search = FutureTask { Dns.SYSTEM.lookup(hostname) }
    Thread(search).start()
    try {
      return search.get(10, TimeUnit.SECONDS)
    } catch (failure: Exception) {
      throw UnknownHostException("$hostname: $failure")
    }
  }
}

private val timer = Executors.newSingleThreadScheduledExecutor()

private class SendOnce(client: OkHttpClient) : Interceptor {
  // Files don't share the connection of all other requests. On a slow line, orders would wait behind them, and so would the
  // client's pings, until it ends that connection. If the line died under a photo, nothing else would leave any more.
  private val downloads by lazy {
    client.newBuilder().connectionPool(ConnectionPool()).readTimeout(14, TimeUnit.SECONDS).build()
  }

  private val uploads by lazy {
    client.newBuilder()
      // A new connection for each photo.
      .protocols(listOf(Protocol.HTTP_1_1))
      .connectionPool(ConnectionPool(0, 1, TimeUnit.SECONDS))
      .build()
  }

  override fun intercept(chain: Interceptor.Chain): Response {
    val request = chain.request()
    if (request.method == "GET" || request.method == "HEAD") {
      // The exchange writes a whole statement before it sends the first byte.
      if (request.url.encodedPath.endsWith("/statement/export")) return chain.proceed(request)
      // Once the app has given a file up, its download ends with the next bytes, or after 14 seconds without any.
      if (request.url.encodedPath.startsWith("/uc/files/")) return downloads.newCall(request).execute()
      // After a silent change of network, nothing answers on the old connection. Once a read has waited this long, the client
      // tests the connection, and the next read takes a new one. The app's own limit (`core/api/send`) would come too late.
      return chain.withReadTimeout(14, TimeUnit.SECONDS).proceed(request)
    }
    // Only what has a body can be kept from being sent again: a DELETE gets an empty one.
    val once = OneShot(request.body ?: ByteArray(0).toRequestBody())
    val toSend = request.newBuilder().method(request.method, once).build()
    if (request.url.encodedPath.startsWith("/uc/upload/")) return upload(toSend, once, chain.call())
    // After its own limit of 15 seconds (`core/api/send`), the app couldn't tell any more whether anything was sent.
    timer.schedule({ if (!once.begun) chain.call().cancel() }, 13, TimeUnit.SECONDS)
    try {
      return chain.proceed(toSend)
    } catch (failure: IOException) {
      // By a ConnectException, `core/api/send` knows that nothing was sent, whatever went wrong with the connection.
      // Its message must not be just "Canceled": Expo's `fetch` would never tell of it.
      throw if (once.begun) IOException(failure.message) else ConnectException("$failure")
    }
  }

  /** Gives up with the app, or when nothing has moved for 45 seconds: the next photo waits for this one. */
  private fun upload(request: Request, once: OneShot, asked: Call): Response {
    val call = uploads.newCall(request)
    // Not the client's own time limits: on a dead line, they would wait for the last bytes to leave.
    val watch =
      timer.scheduleWithFixedDelay({ if (asked.isCanceled() || ++once.idle > 45) call.cancel() }, 1, 1, TimeUnit.SECONDS)
    try {
      return call.execute()
    } catch (failure: IOException) {
      // Not just "Canceled", as above.
      throw IOException("$failure")
    } finally {
      watch.cancel(false)
    }
  }
}

private class OneShot(private val body: RequestBody) : RequestBody() {
  private val askedAt = SystemClock.elapsedRealtime()
  @Volatile var begun = false
  /** Seconds since a piece of an upload has left. */
  @Volatile var idle = 0
  var socket: Socket? = null

  override fun isOneShot() = true
  override fun contentType() = body.contentType()
  override fun contentLength() = body.contentLength()

  override fun writeTo(sink: BufferedSink) {
    // In the background, the app's own time limit stands still while this client goes on trying to connect.
    if (SystemClock.elapsedRealtime() - askedAt > 60_000) throw ConnectException("Connected too late")
    begun = true
    // In pieces, since `idle` begins anew with each.
    val content = Buffer().also(body::writeTo)
    var sent = 0
    while (!content.exhausted()) {
      sink.write(content, minOf(content.size, 16_384))
      sent += 16_384
      // Once a second (`upload` has counted `idle` up), the buffer gets room for as much as has left in that second: Android
      // doubles the size. If it stayed small, photos to a far exchange would take much longer.
      if (idle > 0) {
        socket?.sendBufferSize = maxOf(32_768, sent / 2)
        sent = 0
        idle = 0
      }
    }
  }
}
