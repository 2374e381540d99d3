#include "QualitySettings/QualitySettings.h"

#include "Render/RenderQuality.h"
#include "Types/Describe.h"

namespace Kvd::QualitySettings {

DESCRIBE(QualityPresetBase, FIELDS(_presetName))
DESCRIBE(QualityPresetBaseExtended, BASE(QualityPresetBase) FIELDS(_shaderLOD, _sceneLOD, _engineQuality))
DESCRIBE(Superset, FIELDS(name, presetIds))
DESCRIBE(DeviceQuality, FIELDS(supersetId, defaultPresetId))
DESCRIBE(UniqueDeviceQuality, FIELDS(deviceModel, comment, quality))
DESCRIBE(QualityDataBase, FIELDS(supersets, knownDevicesQualities, uniqueDevicesQualities))

int32_t LoopIndex(int32_t index, int32_t count) {
    if (count <= 0) throw ArgumentOutOfRangeException("count");
    return (index % count + count) % count;
}

std::optional<DeviceQuality> QualityDataBase::GetDeviceQuality(const String& model, DeviceId deviceId) const {
    const auto* unique = std::ranges::find_if(
        uniqueDevicesQualities, [&](const auto& entry) { return entry.deviceModel.ToLower() == model.ToLower(); });
    if (unique != uniqueDevicesQualities.end() && unique->quality) return unique->quality;
    const auto index = int32_t(deviceId);
    return index >= 0 && index < knownDevicesQualities.Count() ? std::optional(knownDevicesQualities[index])
                                                               : std::nullopt;
}

void QualitySettingsBase::ApplyToEngine(const QualityPresetBase& preset) {
    const auto* extended = dynamic_cast<const QualityPresetBaseExtended*>(&preset);
    if (!extended) return;
    globalSceneLOD = extended->_sceneLOD;
    QualityLevels::maximumShaderLod = extended->_shaderLOD;
    QualityLevels::ChangeLevel(extended->_engineQuality);
}

} // namespace Kvd::QualitySettings
