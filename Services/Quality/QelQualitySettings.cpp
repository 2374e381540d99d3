#include "Quality/QelQualitySettings.h"

#include "Json/JSONCodec.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"
#include "UiExt/ImageRenderTexture.h"

namespace Common::QualitySettings {

DESCRIBE(PostProcessQuality, VALUES(Rich, Average, Poor))
DESCRIBE(QelQualityPreset,
    BASE(Kvd::QualitySettings::QualityPresetBaseExtended) FIELDS(stockRendererData, qualitySettingsLid, _postFXQuality)
        FIELDS(effectsQuality, damageLabelsCount, resolutionScalingFixedDPIFactor, _metaResolutionScalingFixedDPIFactor)
            FIELDS(_use3DBackground, _imageRenderTextureResolutionScale, _isLowPreset))
DESCRIBE(QelQualityData, BASE(Kvd::QualitySettings::QualityDataBase) FIELDS(presets))
DESCRIBE(QelQualityConfiguration, FIELDS(data, map))

std::shared_ptr<const QelQualityConfiguration> QelQualityConfiguration::BuiltIn() {
    const AuthoredFile file = ReadContent("QelQualitySettings");
    const auto configuration = std::make_shared<QelQualityConfiguration>();
    AuthoredReader(file).ReadInto(file.Root(), TypeOf<QelQualityConfiguration>(), configuration.get());
    return configuration;
}

std::shared_ptr<const QelQualityConfiguration> QelQualityConfiguration::Deserialize(std::string_view json) {
    const auto configuration = std::make_shared<QelQualityConfiguration>();
    Kvd::JSON::JSONCodec().Decode(json, TypeOf<QelQualityConfiguration>(), configuration.get());
    return configuration;
}

std::string QelQualityConfiguration::Serialize() const {
    return Kvd::JSON::JSONCodec({.beautify = true}).Encode(*this);
}

List<String> QelQualitySettings::GetPresetNames() const {
    List<String> names;
    for (int32_t position = 0; position < GetPresetsCount(); position++) names.Add(GetPreset(position)->_presetName);
    return names;
}

void QelQualitySettings::SetDevicePresetFromPlayerPrefs() {
    const int32_t position = GetDevicePresetIndexFromPlayerPrefs();
    if (position < 0)
        ResetDevicePreset();
    else if (GetPreset(position) != currentPreset())
        OverridePreset(position);
}

void QelQualitySettings::SetPreset(int32_t position) {
    if (const Preset preset = GetPreset(position)) SetPreset(preset->_presetName);
}

void QelQualitySettings::SetPreset(const String& name) {
    _triedOut = nullptr;
    _preferences->SetText(qualitySettingsPrefId, name);
    SetDevicePresetFromPlayerPrefs();
}

void QelQualitySettings::SetDefaultPreset() { SetPreset(String("")); }

void QelQualitySettings::TryOut(const String& name) {
    for (const QelQualityPreset& preset : configuration()->data.presets)
        if (preset._presetName == name) {
            _triedOut = name;
            return currentPreset({configuration(), &preset});
        }
    throw FormatException("There is no quality preset " + name + ".");
}

void QelQualitySettings::ApplyPreset() {
    QualitySettings::ApplyPreset();
    postFxQuality = currentPreset()->_postFXQuality;
    Kvd::Qel::Graphics::currentEffectsQuality = currentPreset()->effectsQuality;
    Kvd::UiExt::ImageRenderTextureSettings::resolutionScale = currentPreset()->_imageRenderTextureResolutionScale;
}

} // namespace Common::QualitySettings
