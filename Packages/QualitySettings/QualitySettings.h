#pragma once
#include "QualitySettings/HardwareMap.h"

namespace Kvd::QualitySettings {

struct QualityPresetBase {
    virtual ~QualityPresetBase() = default;
    String _presetName = "DefaultPreset";
};
DESCRIBED(QualityPresetBase)

struct QualityPresetBaseExtended : QualityPresetBase {
    int32_t _shaderLOD = 100, _sceneLOD = 0;
    int32_t _engineQuality = 0; // index of one of the engine's quality levels
};
DESCRIBED(QualityPresetBaseExtended)

// The presets that a class of devices is offered, as indexes into all presets. A "position" is an index into this list.
struct Superset {
    String name = "Default";
    List<int32_t> presetIds = {0};
};
DESCRIBED(Superset)

struct DeviceQuality {
    int32_t supersetId = 0;
    int32_t defaultPresetId = 0; // a position
};
DESCRIBED(DeviceQuality)

struct UniqueDeviceQuality {
    String deviceModel, comment;
    std::optional<DeviceQuality> quality;
};
DESCRIBED(UniqueDeviceQuality)

// Returns the index wrapped into 0 to count - 1. Throws if the count is 0.
int32_t LoopIndex(int32_t index, int32_t count);

// Which presets each device is offered. A game's data adds the list `presets`.
struct QualityDataBase {
    virtual ~QualityDataBase() = default;

    List<Superset> supersets;
    List<DeviceQuality> knownDevicesQualities; // by DeviceId
    List<UniqueDeviceQuality> uniqueDevicesQualities;

    // The first entry for the model, in any letter case, goes before that of the device class.
    std::optional<DeviceQuality> GetDeviceQuality(const String& model, DeviceId deviceId) const;
};
DESCRIBED(QualityDataBase)

class QualitySettingsBase {
public:
    // The scene level of detail of the preset that was applied last.
    static inline int32_t globalSceneLOD = 500;

protected:
    // Applies the levels of an extended preset to the engine.
    static void ApplyToEngine(const QualityPresetBase& preset);
};

// Chooses the preset that fits the device, lets the player override it, and applies it. A configuration has `data`, a
// QualityDataBase with a list `presets` of T, and the hardware `map`.
template<class T, class Configuration> class QualitySettings : public QualitySettingsBase {
public:
    using Preset = std::shared_ptr<const T>;

    virtual ~QualitySettings() = default;

    // Selects and applies the device's preset. If the configuration is faulty it throws, and if it has no entry for
    // this device it is ignored; either way the one before stays in force.
    void Init(std::shared_ptr<const Configuration> configuration) {
        const DeviceId id = DeviceInfo::GetDeviceId(configuration->map);
        const auto& data = configuration->data;
        const std::optional<DeviceQuality> quality = data.GetDeviceQuality(SystemInfo::Current().deviceModel, id);
        if (!quality) return;
        const Superset& superset = data.supersets[LoopIndex(quality->supersetId, data.supersets.Count())];
        LoopIndex(superset.presetIds[quality->defaultPresetId], data.presets.Count());

        _configuration = std::move(configuration);
        _activeSuperset = &superset;
        _deviceId = id;
        OverridePreset(quality->defaultPresetId);
    }
    void ResetDevicePreset() {
        if (_configuration) Init(_configuration);
    }
    // Positions wrap round. Before Init there are no presets, and these do nothing or return nullptr.
    void OverridePreset(int32_t position) {
        if (!_activeSuperset) return;
        _activePresetId = LoopPresetIndex(position);
        currentPreset(GetPreset(position));
    }
    Preset GetPreset(int32_t position) const {
        if (!_activeSuperset) return nullptr;
        const auto& presets = _configuration->data.presets;
        return {_configuration,
            &presets[LoopIndex(_activeSuperset->presetIds[LoopPresetIndex(position)], presets.Count())]};
    }
    int32_t GetPresetsCount() const { return _activeSuperset ? _activeSuperset->presetIds.Count() : 0; }
    int32_t LoopPresetIndex(int32_t position) const { return LoopIndex(position, GetPresetsCount()); }

    const Preset& currentPreset() const { return _activePreset; }
    // Applies it, and leaves `activePresetId` as it is.
    void currentPreset(Preset preset) {
        _activePreset = std::move(preset);
        if (_activePreset) ApplyPreset();
    }
    // Returns nullptr before Init.
    const std::shared_ptr<const Configuration>& configuration() const { return _configuration; }
    int32_t activePresetId() const { return _activePresetId; }
    DeviceId deviceId() const { return _deviceId; }

protected:
    virtual void ApplyPreset() { ApplyToEngine(*_activePreset); }

private:
    std::shared_ptr<const Configuration> _configuration;
    const Superset* _activeSuperset = nullptr;
    Preset _activePreset;
    int32_t _activePresetId = 0;
    DeviceId _deviceId = DeviceId::Invalid;
};

} // namespace Kvd::QualitySettings
