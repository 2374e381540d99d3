#include "DamageCheck/DPSConfigPresetManagement.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Text/Format.h"

namespace Kvd::Features::DPSChecking {

static constexpr std::string_view PresetExtension = ".json";

DPSConfigPresetManagement::DPSConfigPresetManagement(const String& folderName, std::shared_ptr<JSON::IJSON> json)
    : _presetsDirectoryPath(Folders::Current().data + "/" + folderName), _json(std::move(json)) {
    RefreshPresetNames();
}

bool DPSConfigPresetManagement::PresetNameIsValid(const String& name) {
    return name.View().find_first_of(std::string_view("/\0", 2)) == std::string_view::npos;
}

String DPSConfigPresetManagement::GetFileNameFor(const String& name) { return name + String(PresetExtension); }

String DPSConfigPresetManagement::GetFullFilePathFor(const String& name) const {
    return Files::PathBelow(_presetsDirectoryPath, GetFileNameFor(name));
}

void DPSConfigPresetManagement::RefreshPresetNames() {
    _presetNames.Clear();
    try {
        for (const String& path : Files::Below(_presetsDirectoryPath)) {
            const String file = path.Substring(_presetsDirectoryPath.Length() + 1);
            if (file.EndsWith(PresetExtension) && PresetNameIsValid(file))
                _presetNames.Add(file.Substring(0, file.LastIndexOf(".")));
        }
    } catch (const Exception& error) {
        Fail(Format("Cannot list presets: {0}", error.what()));
    }
}

std::optional<DPSCheckingConfig> DPSConfigPresetManagement::LoadConfigFromPreset(const String& name) {
    if (!CheckExists(name)) return std::nullopt;
    try {
        auto config = _json->Decode<DPSCheckingConfig>(Files::Read(GetFullFilePathFor(name)));
        config.Validate();
        return config;
    } catch (const Exception& error) {
        Fail(Format("Cannot load config: {0}: {1}", GetFileNameFor(name), error.what()));
        return std::nullopt;
    }
}

void DPSConfigPresetManagement::SaveConfigAsPreset(const String& name, const DPSCheckingConfig& config) {
    _lastError = "";
    if (!PresetNameIsValid(name)) return Fail("Preset name '" + name + "' is invalid.");
    try {
        Files::CreateFolder(_presetsDirectoryPath);
        Files::Write(GetFullFilePathFor(name), _json->Encode(config));
        _presetNames.Add(name);
    } catch (const Exception& error) {
        Fail(Format("Cannot save config: {0}", error.what()));
    }
}

void DPSConfigPresetManagement::DeletePreset(const String& name) {
    if (!CheckExists(name)) return;
    try {
        Files::Remove(GetFullFilePathFor(name));
        _presetNames.Remove(name);
    } catch (const Exception& error) {
        Fail(Format("Cannot delete config: {0}", error.what()));
    }
}

bool DPSConfigPresetManagement::CheckExists(const String& name) {
    _lastError = "";
    if (_presetNames.Contains(name)) return true;
    _lastError = "There is no preset with name '" + name + "'";
    LOG_AS(AppLogger, Info, "{0}", _lastError);
    return false;
}

void DPSConfigPresetManagement::Fail(const String& message) {
    _lastError = message;
    LOG_AS(AppLogger, Error, "{0}", message);
}

} // namespace Kvd::Features::DPSChecking
