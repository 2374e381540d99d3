#pragma once
#include "Files/Preferences.h"
#include "QualitySettings/QualitySettings.h"
#include "Utils/Rendering/EffectsQuality.h"

namespace Common::QualitySettings {

enum class PostProcessQuality : int32_t { Rich, Average, Poor };
DESCRIBED(PostProcessQuality)

struct QelQualityPreset final : Kvd::QualitySettings::QualityPresetBaseExtended {
    String stockRendererData;       // carried along: there is one forward renderer
    String qualitySettingsLid = ""; // the text id of its name
    PostProcessQuality _postFXQuality = PostProcessQuality::Rich;
    EffectsQualityType effectsQuality = EffectsQualityType::Fantastic;
    int32_t damageLabelsCount = 32;
    float resolutionScalingFixedDPIFactor = 0.5f, _metaResolutionScalingFixedDPIFactor = 1;
    bool _use3DBackground = true;
    float _imageRenderTextureResolutionScale = 1;
    bool _isLowPreset = false;
};
DESCRIBED(QelQualityPreset)

struct QelQualityData final : Kvd::QualitySettings::QualityDataBase {
    List<QelQualityPreset> presets;
};
DESCRIBED(QelQualityData)

struct QelQualityConfiguration {
    QelQualityData data;
    Kvd::QualitySettings::HardwareMap map;

    // Returns the one that the game comes with.
    static std::shared_ptr<const QelQualityConfiguration> BuiltIn();
    // Reads the configuration from JSON, in which enumerations are numbers. Malformed text throws.
    static std::shared_ptr<const QelQualityConfiguration> Deserialize(std::string_view json);
    std::string Serialize() const;
};
DESCRIBED(QelQualityConfiguration)

// The game's presets, and the player's choice among them, which is stored by name.
class QelQualitySettings final
    : public Kvd::QualitySettings::QualitySettings<QelQualityPreset, QelQualityConfiguration> {
public:
    static constexpr const char* qualitySettingsPrefId = "qualitySettings";

    // Qualities of the preset that was applied last; its effects quality is in `currentEffectsQuality`.
    static inline PostProcessQuality postFxQuality = PostProcessQuality::Rich;

    explicit QelQualitySettings(std::shared_ptr<Preferences> preferences) : _preferences(std::move(preferences)) {}

    List<String> GetPresetNames() const;
    // Returns the index of a preset, or -1 for a name that the device is not offered.
    int32_t GetPresetIndexById(const String& name) const { return GetPresetNames().IndexOf(name); }
    int32_t GetDevicePresetIndexFromPlayerPrefs() const {
        return GetPresetIndexById(GetDevicePresetNameFromPlayerPrefs());
    }
    // Name of the preset that the player chose; empty when he wants the device's default.
    String GetDevicePresetNameFromPlayerPrefs() const { return _preferences->GetText(qualitySettingsPrefId); }

    void SetDevicePresetFromPlayerPrefs();
    void SetPreset(int32_t position);
    void SetPreset(const String& name);
    void SetDefaultPreset();
    // Applies a preset until another one is chosen, also if the device is not offered it. Throws a FormatException for
    // an unknown name.
    void TryOut(const String& name);
    // Returns the name of that one, or null when another one was chosen since.
    const String& triedOut() const { return _triedOut; }

private:
    void ApplyPreset() override;

    const std::shared_ptr<Preferences> _preferences;
    String _triedOut;
};

} // namespace Common::QualitySettings
