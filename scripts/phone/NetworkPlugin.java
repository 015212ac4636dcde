package com.vomo;

import android.util.Base64;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;
import java.io.FileInputStream;
import java.io.FileOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.util.Iterator;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/** Sends requests past the web view, for src/platform/network.ts. The answer comes in pieces. */
@CapacitorPlugin(name = "VomoNetwork")
public class NetworkPlugin extends Plugin {

    private static final int PIECE = 1 << 18;
    private static final int LONGEST_SILENCE = 30_000;
    private final ExecutorService threads = Executors.newCachedThreadPool();

    /** What the last run has left behind. */
    @Override
    public void load() {
        File[] uploads = getContext().getCacheDir().listFiles((folder, name) -> name.startsWith("upload-"));
        if (uploads != null) for (File upload : uploads) upload.delete();
    }

    private File fileOf(PluginCall call) {
        return new File(getContext().getCacheDir(), "upload-" + call.getString("upload"));
    }

    /** Takes a piece of a large body: the whole would need more memory than the application may have. */
    @PluginMethod
    public void store(PluginCall call) {
        try (OutputStream file = new FileOutputStream(fileOf(call), true)) {
            file.write(Base64.decode(call.getString("body"), Base64.DEFAULT));
            call.resolve();
        } catch (IOException error) {
            call.reject(error.toString());
        }
    }

    @PluginMethod(returnType = PluginMethod.RETURN_CALLBACK)
    public void request(PluginCall call) {
        threads.execute(() -> {
            try {
                answer(call, send(call));
            } catch (Exception error) {
                call.setKeepAlive(false);
                call.reject(error.toString());
            } finally {
                fileOf(call).delete();
            }
        });
    }

    /** Its body is what was stored for it, and the last piece. */
    private HttpURLConnection send(PluginCall call) throws IOException {
        HttpURLConnection connection = (HttpURLConnection) new URL(call.getString("url")).openConnection();
        connection.setConnectTimeout(LONGEST_SILENCE);
        connection.setReadTimeout(LONGEST_SILENCE);
        connection.setUseCaches(false);
        connection.setRequestMethod(call.getString("method"));
        JSObject headers = call.getObject("headers");
        for (Iterator<String> names = headers.keys(); names.hasNext();) {
            String name = names.next();
            connection.setRequestProperty(name, headers.getString(name));
        }
        if (!connection.getRequestMethod().equals("GET")) {
            byte[] body = Base64.decode(call.getString("body"), Base64.DEFAULT);
            connection.setDoOutput(true);
            File stored = fileOf(call);
            // Without a fixed length, the phone keeps the body and may send it twice when a connection breaks.
            connection.setFixedLengthStreamingMode(stored.length() + body.length);
            try (OutputStream out = connection.getOutputStream()) {
                if (stored.exists()) copy(stored, out);
                out.write(body);
            }
        }
        return connection;
    }

    private static void copy(File file, OutputStream out) throws IOException {
        byte[] piece = new byte[PIECE];
        try (InputStream in = new FileInputStream(file)) {
            for (int length = fill(piece, in); length > 0; length = fill(piece, in)) out.write(piece, 0, length);
        }
    }

    private static void answer(PluginCall call, HttpURLConnection connection) throws IOException {
        int status = connection.getResponseCode();
        JSObject headers = new JSObject();
        for (String name : connection.getHeaderFields().keySet()) {
            if (name != null) headers.put(name, connection.getHeaderField(name)); // the status line has none
        }
        try (InputStream in = status < 400 ? connection.getInputStream() : connection.getErrorStream()) {
            byte[] piece = new byte[PIECE];
            int length;
            do {
                length = fill(piece, in);
                call.setKeepAlive(length == PIECE);
                call.resolve(
                    new JSObject()
                        .put("status", status)
                        .put("headers", headers)
                        .put("bytes", Base64.encodeToString(piece, 0, length, Base64.NO_WRAP))
                        .put("isLast", length < PIECE)
                );
            } while (length == PIECE);
        }
    }

    /** Reads until the piece is full or nothing more comes, and tells how much there is. */
    private static int fill(byte[] piece, InputStream in) throws IOException {
        int length = 0;
        while (in != null && length < piece.length) {
            int more = in.read(piece, length, piece.length - length);
            if (more < 0) break;
            length += more;
        }
        return length;
    }
}
