package com.vomo;

import android.content.Context;
import android.telephony.TelephonyManager;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.Locale;

/** Returns the country of the SIM card, or an empty text without one, for src/platform/device.ts. */
@CapacitorPlugin(name = "QoltSimUtil")
public class SimPlugin extends Plugin {

    @PluginMethod
    public void getCountryCodeWithSimInfo(PluginCall call) {
        TelephonyManager phone = (TelephonyManager) getContext().getSystemService(Context.TELEPHONY_SERVICE);
        call.resolve(new JSObject().put("value", phone.getSimCountryIso().toUpperCase(Locale.ROOT)));
    }
}
