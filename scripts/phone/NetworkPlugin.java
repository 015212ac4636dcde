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
import java.net.InetAddress;
import java.net.UnknownHostException;
import java.util.ArrayList;
import java.util.Iterator;
import java.util.List;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.concurrent.TimeUnit;
import okhttp3.Call;
import okhttp3.ConnectionPool;
import okhttp3.Dns;
import okhttp3.Interceptor;
import okhttp3.MediaType;
import okhttp3.OkHttpClient;
import okhttp3.Request;
import okhttp3.RequestBody;
import okhttp3.Response;
import okhttp3.WebSocket;
import okhttp3.WebSocketListener;
import okhttp3.internal.http2.ErrorCode;
import okhttp3.internal.http2.StreamResetException;
import okio.BufferedSink;
import okio.ByteString;

/** Sends requests and opens WebSockets without the web view, for src/platform/phone_network.ts. */
@CapacitorPlugin(name = "VomoNetwork")
public class NetworkPlugin extends Plugin {

    private static final int PIECE = 1 << 18;
    /** The close code of a WebSocket whose connection broke. */
    private static final int BROKEN = 1006;
    private final ExecutorService threads = Executors.newCachedThreadPool();
    /** Cancels each request in flight and each open WebSocket, by its id. */
    private final Map<String, Runnable> running = new ConcurrentHashMap<>();
    private final Map<String, WebSocket> sockets = new ConcurrentHashMap<>();
    /** Addresses of hosts that the phone's own name service may not know. */
    private final Map<String, InetAddress> found = new ConcurrentHashMap<>();
    private final OkHttpClient client = new OkHttpClient.Builder()
        .connectTimeout(10, TimeUnit.SECONDS) // leaves time to try the host's next address
        .writeTimeout(30, TimeUnit.SECONDS)
        .readTimeout(30, TimeUnit.SECONDS)
        .connectionPool(new ConnectionPool(30, 5, TimeUnit.MINUTES)) // over HTTP/1.1, parallel requests need one each
        .pingInterval(10, TimeUnit.SECONDS) // finds out that the HTTP/2 connection, which all requests share, is dead
        .dns(this::lookUp)
        .addInterceptor(NetworkPlugin::retryRefused)
        .build();

    /**
     * Sends a request again if the server has refused it unprocessed, as it does when it closes a connection. OkHttp
     * doesn't retry one-shot bodies. After any other failure the server may have processed the request.
     */
    private static Response retryRefused(Interceptor.Chain chain) throws IOException {
        try {
            return chain.proceed(chain.request());
        } catch (StreamResetException error) {
            if (error.errorCode != ErrorCode.REFUSED_STREAM) throw error;
            return chain.proceed(chain.request());
        }
    }

    /** Deletes uploads that the last run hasn't finished. */
    @Override
    public void load() {
        File[] uploads = getContext().getCacheDir().listFiles((folder, name) -> name.startsWith("upload-"));
        if (uploads != null) for (File upload : uploads) upload.delete();
    }

    private File fileOf(PluginCall call) {
        return new File(getContext().getCacheDir(), "upload-" + call.getString("id"));
    }

    /** Appends a part of a large request body to a file. The whole body may not fit into the application's memory. */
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
        String id = call.getString("id");
        Call request;
        try {
            request = client.newCall(requestOf(call));
        } catch (IllegalArgumentException error) {
            fileOf(call).delete();
            call.reject(error.toString());
            return;
        }
        running.put(id, request::cancel);
        threads.execute(() -> {
            try (Response response = request.execute()) {
                answer(call, response);
            } catch (Exception error) {
                call.setKeepAlive(false);
                call.reject(error.toString());
            } finally {
                running.remove(id);
                fileOf(call).delete();
            }
        });
    }

    /** Cancels a request or closes a WebSocket. */
    @PluginMethod
    public void cancel(PluginCall call) {
        sockets.remove(call.getString("id"));
        Runnable end = running.remove(call.getString("id"));
        if (end != null) end.run();
        else fileOf(call).delete();
        call.resolve();
    }

    /** Opens a WebSocket, and reports its events until it is closed. `cancel` must be called in any case. */
    @PluginMethod(returnType = PluginMethod.RETURN_CALLBACK)
    public void open(PluginCall call) {
        String id = call.getString("id");
        Request request = new Request.Builder()
            .url(call.getString("url"))
            .header("sec-websocket-protocol", call.getString("protocol"))
            .build();
        call.setKeepAlive(true);
        WebSocket socket = client.newWebSocket(
            request,
            new WebSocketListener() {
                @Override
                public void onOpen(WebSocket socket, Response response) {
                    call.resolve(new JSObject().put("type", "open"));
                }

                @Override
                public void onMessage(WebSocket socket, ByteString bytes) {
                    call.resolve(new JSObject().put("type", "message").put("bytes", bytes.base64()));
                }

                @Override
                public void onClosing(WebSocket socket, int code, String reason) {
                    socket.close(1000, null);
                    end(code, reason);
                }

                @Override
                public void onFailure(WebSocket socket, Throwable error, Response response) {
                    end(BROKEN, error.toString());
                }

                private void end(int code, String reason) {
                    call.setKeepAlive(false);
                    call.resolve(new JSObject().put("type", "close").put("code", code).put("reason", reason));
                }
            }
        );
        sockets.put(id, socket);
        running.put(id, socket::cancel);
    }

    @PluginMethod
    public void say(PluginCall call) {
        WebSocket socket = sockets.get(call.getString("id"));
        if (socket != null) socket.send(ByteString.of(Base64.decode(call.getString("bytes"), Base64.DEFAULT)));
        call.resolve();
    }

    /** Sends further requests for a host to this address first. The certificate must still be that of the host. */
    @PluginMethod
    public void find(PluginCall call) {
        try {
            found.put(call.getString("host"), InetAddress.getByName(call.getString("address")));
            call.resolve();
        } catch (UnknownHostException error) {
            call.reject(error.toString());
        }
    }

    /** Returns the address from `find`, then those of the phone's name service, in case the server has moved. */
    private List<InetAddress> lookUp(String host) throws UnknownHostException {
        if (!found.containsKey(host)) return Dns.SYSTEM.lookup(host);
        List<InetAddress> all = new ArrayList<>();
        all.add(found.get(host));
        try {
            all.addAll(threads.submit(() -> Dns.SYSTEM.lookup(host)).get(1, TimeUnit.SECONDS));
        } catch (Exception error) {
            // The name service doesn't know the host, or takes too long.
        }
        return all;
    }

    private Request requestOf(PluginCall call) {
        Request.Builder request = new Request.Builder().url(call.getString("url"));
        JSObject headers = call.getObject("headers");
        for (Iterator<String> names = headers.keys(); names.hasNext();) {
            String name = names.next();
            request.header(name, headers.getString(name));
        }
        String method = call.getString("method");
        return request.method(method, method.equals("GET") ? null : bodyOf(call)).build();
    }

    /** The parts that `store` has saved, followed by the last part, which comes with the request. */
    private RequestBody bodyOf(PluginCall call) {
        File stored = fileOf(call);
        byte[] rest = Base64.decode(call.getString("body"), Base64.DEFAULT);
        return new RequestBody() {
            @Override
            public MediaType contentType() {
                return null; // the request has a header for it
            }

            @Override
            public long contentLength() {
                return stored.length() + rest.length;
            }

            /** Prevents retries by OkHttp after a broken connection: the server may have processed the request. */
            @Override
            public boolean isOneShot() {
                return true;
            }

            @Override
            public void writeTo(BufferedSink sink) throws IOException {
                if (stored.exists()) copy(stored, sink.outputStream());
                sink.write(rest);
            }
        };
    }

    private static void copy(File file, OutputStream out) throws IOException {
        byte[] piece = new byte[PIECE];
        try (InputStream in = new FileInputStream(file)) {
            for (int length = fill(piece, in); length > 0; length = fill(piece, in)) out.write(piece, 0, length);
        }
    }

    private static void answer(PluginCall call, Response response) throws IOException {
        JSObject headers = new JSObject();
        for (String name : response.headers().names()) headers.put(name, response.header(name));
        InputStream in = response.body().byteStream();
        byte[] piece = new byte[PIECE];
        int length;
        do {
            length = fill(piece, in);
            call.setKeepAlive(length == PIECE);
            call.resolve(
                new JSObject()
                    .put("status", response.code())
                    .put("headers", headers)
                    .put("bytes", Base64.encodeToString(piece, 0, length, Base64.NO_WRAP))
                    .put("isLast", length < PIECE)
            );
        } while (length == PIECE);
    }

    /** Reads until the array is full or the stream ends. Returns the number of bytes. */
    private static int fill(byte[] piece, InputStream in) throws IOException {
        int length = 0;
        while (length < piece.length) {
            int more = in.read(piece, length, piece.length - length);
            if (more < 0) break;
            length += more;
        }
        return length;
    }
}
