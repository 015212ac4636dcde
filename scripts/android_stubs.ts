/**
 * Stubs for the classes of Android, Capacitor and OkHttp that our native code uses. Tests compile and run it with them.
 */
export const androidStubs: Readonly<Record<string, string>> = {
  'android.Manifest': `class Manifest {
    public static class permission {
      public static final String READ_EXTERNAL_STORAGE = "storage", RECORD_AUDIO = "microphone";
    }
  }`,
  'android.content.ContentResolver': `class ContentResolver {
    public android.database.Cursor query(android.net.Uri place, String[] columns, String which, String[] values, String order) { return null; }
  }`,
  'android.content.Context': `class Context {
    public static final String AUDIO_SERVICE = "audio", TELEPHONY_SERVICE = "phone";
    public Object getSystemService(String name) { return null; }
    public ContentResolver getContentResolver() { return null; }
    public java.io.File getCacheDir() { return new java.io.File(System.getProperty("java.io.tmpdir")); }
  }`,
  'android.content.Intent': `class Intent {
    public Intent setClassName(Context context, String name) { return this; }
  }`,
  'android.database.Cursor': `interface Cursor extends java.io.Closeable {
    boolean moveToNext();
    long getLong(int column);
    String getString(int column);
    void close();
  }`,
  'android.media.AudioManager': `class AudioManager {
    public static final int STREAM_MUSIC = 1, FLAG_SHOW_UI = 2;
    public int getStreamVolume(int stream) { return 0; }
    public int getStreamMaxVolume(int stream) { return 1; }
    public void setStreamVolume(int stream, int volume, int flags) {}
  }`,
  'android.net.Uri': 'class Uri {}',
  'android.os.Build': `class Build {
    public static final String MANUFACTURER = "", MODEL = "", DEVICE = "", BOARD = "", HARDWARE = "";
    public static class VERSION { public static final int SDK_INT = Integer.parseInt("36"); }
  }`,
  'android.provider.MediaStore': `class MediaStore {
    public static class Audio {
      public static class Media {
        public static final String _ID = "1", DISPLAY_NAME = "2", DATA = "3", DURATION = "4", SIZE = "5", IS_MUSIC = "6", TITLE = "7";
        public static final android.net.Uri EXTERNAL_CONTENT_URI = null;
      }
    }
  }`,
  'android.provider.Settings': `class Settings {
    public static class Secure {
      public static final String ANDROID_ID = "id";
      public static String getString(android.content.ContentResolver resolver, String name) { return name; }
    }
  }`,
  'android.telephony.TelephonyManager': 'class TelephonyManager { public String getSimCountryIso() { return ""; } }',
  'android.util.Base64': `class Base64 {
    public static final int DEFAULT = 0, NO_WRAP = 1;
    public static byte[] decode(String text, int flags) { return java.util.Base64.getDecoder().decode(text); }
    public static String encodeToString(byte[] bytes, int start, int length, int flags) {
      return java.util.Base64.getEncoder().encodeToString(java.util.Arrays.copyOfRange(bytes, start, start + length));
    }
  }`,
  'android.webkit.RenderProcessGoneDetail': 'class RenderProcessGoneDetail {}',
  'android.webkit.WebSettings': 'class WebSettings { public void setTextZoom(int percent) {} }',
  'android.webkit.WebView': 'class WebView { public WebSettings getSettings() { return null; } }',
  'com.getcapacitor.Bridge': `class Bridge {
    public android.webkit.WebView getWebView() { return null; }
    public void addWebViewListener(WebViewListener listener) {}
  }`,
  'com.getcapacitor.BridgeActivity': `class BridgeActivity extends android.content.Context {
    protected void load() {}
    public boolean hasWindowFocus() { return true; }
    public void recreate() {}
    public void finish() {}
    public boolean stopService(android.content.Intent service) { return true; }
    public void registerPlugin(Class<? extends Plugin> plugin) {}
    public Bridge getBridge() { return null; }
  }`,
  'com.getcapacitor.JSArray': 'class JSArray { public JSArray put(Object value) { return this; } }',
  'com.getcapacitor.JSObject': `class JSObject {
    public final java.util.Map<String, Object> values = new java.util.LinkedHashMap<>();
    public JSObject put(String name, Object value) { values.put(name, value); return this; }
    public java.util.Iterator<String> keys() { return values.keySet().iterator(); }
    public String getString(String name) { return (String) values.get(name); }
  }`,
  'com.getcapacitor.PermissionState': 'enum PermissionState { GRANTED, DENIED, PROMPT }',
  'com.getcapacitor.Plugin': `class Plugin {
    public void load() {}
    public android.content.Context getContext() { return new android.content.Context(); }
    public PermissionState getPermissionState(String alias) { return null; }
    protected void requestPermissionForAlias(String alias, PluginCall call, String callback) {}
  }`,
  'com.getcapacitor.PluginCall': `class PluginCall {
    public final java.util.concurrent.BlockingQueue<Object> answers = new java.util.concurrent.LinkedBlockingQueue<>();
    private final JSObject options;
    public PluginCall(JSObject options) { this.options = options; }
    public String getString(String name) { return options.getString(name); }
    public Double getDouble(String name, Double otherwise) { return otherwise; }
    public JSObject getObject(String name) { return (JSObject) options.values.get(name); }
    public void setKeepAlive(Boolean isKept) {}
    public void resolve() {}
    public void resolve(JSObject answer) { answers.add(answer); }
    public void reject(String message) { answers.add(message); }
  }`,
  'com.getcapacitor.PluginMethod': `@interface PluginMethod {
    String RETURN_CALLBACK = "callback";
    String returnType() default "promise";
  }`,
  'com.getcapacitor.WebViewListener': `class WebViewListener {
    public boolean onRenderProcessGone(android.webkit.WebView view, android.webkit.RenderProcessGoneDetail detail) { return false; }
  }`,
  'com.getcapacitor.annotation.CapacitorPlugin':
    '@interface CapacitorPlugin { String name(); Permission[] permissions() default {}; }',
  'com.getcapacitor.annotation.Permission': '@interface Permission { String alias(); String[] strings(); }',
  'com.getcapacitor.annotation.PermissionCallback': '@interface PermissionCallback {}',
  'okhttp3.Call': `class Call {
    final OkHttpClient client;
    final Request request;
    java.net.Socket line;
    Call(OkHttpClient client, Request request) { this.client = client; this.request = request; }
    public void cancel() { try { line.close(); } catch (java.io.IOException error) {} }
    public Response execute() throws java.io.IOException {
      return client.interceptor.intercept(new Interceptor.Chain() {
        public Request request() { return request; }
        public Response proceed(Request request) throws java.io.IOException { return attempt(); }
      });
    }
    /** Like the real one, it retries a request, unless its body may be sent only once. */
    private Response attempt() throws java.io.IOException {
      try { return send(); } catch (java.io.IOException error) {
        if (line.isClosed() || (request.body != null && request.body.isOneShot())) throw error;
        return send();
      }
    }
    private Response send() throws java.io.IOException {
      java.net.URL url = new java.net.URL(request.url);
      line = new java.net.Socket(client.dns.lookup(url.getHost()).get(0), url.getPort());
      okio.BufferedSink out = line::getOutputStream;
      long length = request.body == null ? 0 : request.body.contentLength();
      String head = request.method + " " + url.getFile() + " HTTP/1.1\\r\\nhost: " + url.getHost() + "\\r\\nconnection: close\\r\\ncontent-length: " + length;
      out.write((head + "\\r\\n\\r\\n").getBytes());
      if (length > 0) request.body.writeTo(out);
      return new Response(line.getInputStream());
    }
  }`,
  'okhttp3.ConnectionPool': `class ConnectionPool {
    public ConnectionPool(int idle, long time, java.util.concurrent.TimeUnit unit) {}
  }`,
  'okhttp3.Dns': `interface Dns {
    Dns SYSTEM = host -> java.util.Arrays.asList(java.net.InetAddress.getAllByName(host));
    java.util.List<java.net.InetAddress> lookup(String host) throws java.net.UnknownHostException;
  }`,
  'okhttp3.Headers': 'class Headers { public java.util.Set<String> names() { return java.util.Set.of(); } }',
  'okhttp3.Interceptor': `interface Interceptor {
    Response intercept(Chain chain) throws java.io.IOException;
    interface Chain {
      Request request();
      Response proceed(Request request) throws java.io.IOException;
    }
  }`,
  'okhttp3.MediaType': 'class MediaType {}',
  'okhttp3.OkHttpClient': `class OkHttpClient {
    Dns dns;
    Interceptor interceptor;
    public Call newCall(Request request) { return new Call(this, request); }
    public WebSocket newWebSocket(Request request, WebSocketListener listener) { return null; }
    public static class Builder {
      private final OkHttpClient client = new OkHttpClient();
      public Builder connectTimeout(long time, java.util.concurrent.TimeUnit unit) { return this; }
      public Builder readTimeout(long time, java.util.concurrent.TimeUnit unit) { return this; }
      public Builder writeTimeout(long time, java.util.concurrent.TimeUnit unit) { return this; }
      public Builder pingInterval(long time, java.util.concurrent.TimeUnit unit) { return this; }
      public Builder connectionPool(ConnectionPool pool) { return this; }
      public Builder addInterceptor(Interceptor interceptor) { client.interceptor = interceptor; return this; }
      public Builder dns(Dns dns) { client.dns = dns; return this; }
      public OkHttpClient build() { return client; }
    }
  }`,
  'okhttp3.Request': `class Request {
    String url, method;
    RequestBody body;
    public static class Builder {
      private final Request request = new Request();
      public Builder url(String url) { request.url = url; return this; }
      public Builder header(String name, String value) { return this; }
      public Builder method(String method, RequestBody body) { request.method = method; request.body = body; return this; }
      public Request build() { return request; }
    }
  }`,
  'okhttp3.RequestBody': `abstract class RequestBody {
    public abstract MediaType contentType();
    public long contentLength() throws java.io.IOException { return -1; }
    public boolean isOneShot() { return false; }
    public abstract void writeTo(okio.BufferedSink sink) throws java.io.IOException;
  }`,
  'okhttp3.Response': `class Response implements java.io.Closeable {
    private final java.io.InputStream in;
    private final int code;
    Response(java.io.InputStream in) throws java.io.IOException {
      this.in = in;
      String head = "";
      while (!head.endsWith("\\r\\n\\r\\n")) {
        int next = in.read();
        if (next < 0) throw new java.io.EOFException();
        head += (char) next;
      }
      // HTTP/1.1 can't reset a stream. The test's server sends the name of the error as status instead.
      String status = head.split(" ")[1];
      if (!status.matches("\\\\d+"))
        throw new okhttp3.internal.http2.StreamResetException(okhttp3.internal.http2.ErrorCode.valueOf(status));
      code = Integer.parseInt(status);
    }
    public int code() { return code; }
    public Headers headers() { return new Headers(); }
    public String header(String name) { return null; }
    public ResponseBody body() { return () -> in; }
    public void close() { try { in.close(); } catch (java.io.IOException error) {} }
  }`,
  'okhttp3.ResponseBody': 'interface ResponseBody { java.io.InputStream byteStream(); }',
  'okhttp3.WebSocket': `interface WebSocket {
    boolean send(okio.ByteString bytes);
    boolean close(int code, String reason);
    void cancel();
  }`,
  'okhttp3.WebSocketListener': `abstract class WebSocketListener {
    public void onOpen(WebSocket socket, Response response) {}
    public void onMessage(WebSocket socket, okio.ByteString bytes) {}
    public void onClosing(WebSocket socket, int code, String reason) {}
    public void onFailure(WebSocket socket, Throwable error, Response response) {}
  }`,
  'okhttp3.internal.http2.ErrorCode': 'enum ErrorCode { REFUSED_STREAM, CANCEL }',
  'okhttp3.internal.http2.StreamResetException': `class StreamResetException extends java.io.IOException {
    public final ErrorCode errorCode;
    public StreamResetException(ErrorCode errorCode) { this.errorCode = errorCode; }
  }`,
  'okio.ByteString': `class ByteString {
    public static ByteString of(byte... bytes) { return null; }
    public String base64() { return ""; }
  }`,
  'okio.BufferedSink': `interface BufferedSink {
    java.io.OutputStream outputStream() throws java.io.IOException;
    default void write(byte[] bytes) throws java.io.IOException { outputStream().write(bytes); }
  }`,
}
