package com.vomo;

import android.os.Build;
import android.provider.Settings.Secure;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.nio.charset.StandardCharsets;
import java.util.UUID;

/** Returns an id of this phone, for src/platform/device.ts. It survives updates and reinstallations. */
@CapacitorPlugin(name = "QoltFingerprint")
public class FingerprintPlugin extends Plugin {

    @PluginMethod
    public void getFingerprint(PluginCall call) {
        String id = Secure.getString(getContext().getContentResolver(), Secure.ANDROID_ID);
        String traits = String.join("|", id, Build.MANUFACTURER, Build.MODEL, Build.DEVICE, Build.BOARD, Build.HARDWARE);
        UUID fingerprint = UUID.nameUUIDFromBytes(traits.getBytes(StandardCharsets.UTF_8));
        call.resolve(new JSObject().put("value", fingerprint.toString()));
    }
}
