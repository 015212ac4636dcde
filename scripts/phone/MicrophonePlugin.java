package com.vomo;

import android.Manifest;
import com.getcapacitor.Plugin;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;

/** Reports whether the application may record, for src/platform/media/microphone_permission.ts. */
@CapacitorPlugin(
    name = "VomoMicrophone",
    permissions = @Permission(alias = "microphone", strings = { Manifest.permission.RECORD_AUDIO })
)
public class MicrophonePlugin extends Plugin {}
