package com.vomo;

import android.content.Context;
import android.media.AudioManager;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Reads and sets the phone's media volume, from 0 to 1, for src/platform/media/media_volume.ts. */
@CapacitorPlugin(name = "VomoMediaVolume")
public class MediaVolumePlugin extends Plugin {

    private static final int MUSIC = AudioManager.STREAM_MUSIC;

    @PluginMethod
    public void get(PluginCall call) {
        AudioManager sound = sound();
        call.resolve(new JSObject().put("volume", (double) sound.getStreamVolume(MUSIC) / sound.getStreamMaxVolume(MUSIC)));
    }

    @PluginMethod
    public void set(PluginCall call) {
        AudioManager sound = sound();
        double volume = call.getDouble("volume", 1.0);
        int step = (int) Math.round(volume * sound.getStreamMaxVolume(MUSIC));
        sound.setStreamVolume(MUSIC, step, AudioManager.FLAG_SHOW_UI);
        call.resolve();
    }

    private AudioManager sound() {
        return (AudioManager) getContext().getSystemService(Context.AUDIO_SERVICE);
    }
}
