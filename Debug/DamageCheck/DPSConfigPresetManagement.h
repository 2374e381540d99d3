#pragma once
#include "DamageCheck/DPSCheckingConfig.h"
#include "Json/JSONCodec.h"

namespace Kvd::Features::DPSChecking {

// Keeps named configurations as JSON files in a folder of the player's data. Failures are logged, never thrown.
class DPSConfigPresetManagement {
public:
    DPSConfigPresetManagement(const String& folderName, std::shared_ptr<JSON::IJSON> json);

    static bool PresetNameIsValid(const String& name);

    // Names of the presets in the order in which they were found or saved; a new name takes the place of a deleted one.
    const Set<String>& presetNames() const { return _presetNames; }
    // Why the last load, save or deletion failed; empty after a success.
    const String& lastError() const { return _lastError; }

    void RefreshPresetNames();
    std::optional<DPSCheckingConfig> LoadConfigFromPreset(const String& name);
    void SaveConfigAsPreset(const String& name, const DPSCheckingConfig& config);
    void DeletePreset(const String& name);

private:
    static String GetFileNameFor(const String& name);
    String GetFullFilePathFor(const String& name) const;
    // Logs an unknown name.
    bool CheckExists(const String& name);
    void Fail(const String& message);

    Set<String> _presetNames;
    const String _presetsDirectoryPath;
    const std::shared_ptr<JSON::IJSON> _json;
    String _lastError = "";
};

} // namespace Kvd::Features::DPSChecking
