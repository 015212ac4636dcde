package com.vomo;

import android.Manifest;
import android.database.Cursor;
import android.os.Build;
import android.provider.MediaStore.Audio.Media;
import com.getcapacitor.JSArray;
import com.getcapacitor.JSObject;
import com.getcapacitor.PermissionState;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import com.getcapacitor.annotation.PermissionCallback;

/** Lists the music on the phone, for src/platform/media/scan_music.ts. */
@CapacitorPlugin(
    name = "VomoScanMusic",
    permissions = {
        @Permission(alias = "audio", strings = { "android.permission.READ_MEDIA_AUDIO" }),
        @Permission(alias = "storage", strings = { Manifest.permission.READ_EXTERNAL_STORAGE })
    }
)
public class ScanMusicPlugin extends Plugin {

    private static final String NEEDED = Build.VERSION.SDK_INT >= 33 ? "audio" : "storage";

    @PluginMethod
    public void permission(PluginCall call) {
        tellPermission(call);
    }

    @PluginMethod
    public void askPermission(PluginCall call) {
        requestPermissionForAlias(NEEDED, call, "tellPermission");
    }

    @PermissionCallback
    private void tellPermission(PluginCall call) {
        PermissionState state = getPermissionState(NEEDED);
        boolean isSettled = state == PermissionState.GRANTED || state == PermissionState.DENIED;
        call.resolve(new JSObject().put("state", isSettled ? state.toString() : "prompt"));
    }

    @PluginMethod
    public void scanMp3Files(PluginCall call) {
        String[] columns = { Media._ID, Media.DISPLAY_NAME, Media.DATA, Media.DURATION, Media.SIZE };
        JSArray files = new JSArray();
        try (
            Cursor found = getContext()
                .getContentResolver()
                .query(Media.EXTERNAL_CONTENT_URI, columns, Media.IS_MUSIC + " != 0", null, Media.TITLE)
        ) {
            while (found != null && found.moveToNext()) {
                files.put(
                    new JSObject()
                        .put("id", found.getLong(0))
                        .put("name", found.getString(1))
                        .put("path", found.getString(2))
                        .put("duration", found.getLong(3))
                        .put("size", found.getLong(4))
                );
            }
        }
        call.resolve(new JSObject().put("files", files));
    }
}
