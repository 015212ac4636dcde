/** As much of Android and Capacitor as our native code speaks to, so that a plain Java can compile and run it. */
export const standIns: Readonly<Record<string, string>> = {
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
}
