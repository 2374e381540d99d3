#include "Screens/Settings/DevicePages.h"

#include "Armory/ArmoryModel.h"
#include "Records/Armory.h"
#include "Records/GameConfig.h"
#include "Rules/MetaModel.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Settings::Presentation {

DESCRIBE(SettingsToggleViewModel, PROPERTIES(isEnabled) ACTIONS(Toggle) VOLATILE(isEnabled))
DESCRIBE(ISettingsWindowPageViewModel)
DESCRIBE(SettingsWindowGameplayPageViewModel,
    BASE(ISettingsWindowPageViewModel) PROPERTIES(sensitivity, canCustomizeHud, aimAssistanceToggle,
        skipRepeatingCutscenesToggle, armoryPresetsToggle, armoryPresetsHint) ACTIONS(ShowHudCustomizationDialog)
        VOLATILE(sensitivity, armoryPresetsHint))
DESCRIBE(SettingsWindowSoundPageViewModel,
    BASE(ISettingsWindowPageViewModel) PROPERTIES(soundVolumePercent, musicVolumePercent, voiceoverVolumePercent)
        VOLATILE(soundVolumePercent, musicVolumePercent, voiceoverVolumePercent))
DESCRIBE(QualityPresetViewModel,
    PROPERTIES(nameId, isSelected, isDefaultQuality) ACTIONS(Select) VOLATILE(isSelected, isDefaultQuality))
DESCRIBE(QualitySettingsViewModel, PROPERTIES(presets, defaultQualityToggle) IMMUTABLE(presets, defaultQualityToggle))
DESCRIBE(SettingsWindowGraphicsPageViewModel,
    BASE(ISettingsWindowPageViewModel) PROPERTIES(qualitySettings, fpsToggle) IMMUTABLE(qualitySettings, fpsToggle))

static bool HasWeaponVersions(const ArmoryRules& armory) {
    Set<Ref<WeaponGroupRef>> groups;
    return std::ranges::any_of(armory.GetAllWeapons(),
        [&](WeaponSkinId id) { return armory.IsUnlocked(id) && !groups.Add(armory.GetSkinRef(id)->groupRef); });
}

static std::shared_ptr<SettingsToggleViewModel> MakePresetsToggle(const OwnScope& scope) {
    const auto presets = scope->TryResolve<ArmoryPresetsModel>();
    if (!presets || !HasWeaponVersions(scope->Resolve<ArmoryModel>()->rules)) return nullptr;
    return std::make_shared<SettingsToggleViewModel>([presets] { return presets->rules.IsAutoPresetEnabled(); },
        [presets](bool isOn) { presets->SetAutoPresetEnabled(isOn); });
}

SettingsWindowGameplayPageViewModel::SettingsWindowGameplayPageViewModel(
    std::shared_ptr<IPersistentSettings> settings, OwnScope scope)
    : aimAssistanceToggle(std::make_shared<SettingsToggleViewModel>(settings->aimAssistance())),
      skipRepeatingCutscenesToggle(std::make_shared<SettingsToggleViewModel>(settings->skipRepeatingCutscenes())),
      armoryPresetsToggle(MakePresetsToggle(scope)), _settings(std::move(settings)), _scope(scope) {}

LocalizedStringId SettingsWindowGameplayPageViewModel::armoryPresetsHint() const {
    if (!armoryPresetsToggle) return {};
    const ArmoryPresetsConfigRef& config = *_scope->Resolve<MetaModel>()->rules.configRef.armoryPresetsConfigRef;
    return armoryPresetsToggle->isEnabled() ? config.lidHintEnabled : config.lidHintDisabled;
}

bool SettingsWindowGameplayPageViewModel::canCustomizeHud() const {
    return _scope->TryResolve<Ibo::UI::Meta::ShowHudCustomizationDialog>() != nullptr;
}

void SettingsWindowGameplayPageViewModel::ShowHudCustomizationDialog() const {
    (*_scope->Resolve<Ibo::UI::Meta::ShowHudCustomizationDialog>())({}).Detach();
}

QualitySettingsViewModel::QualitySettingsViewModel(
    std::shared_ptr<IPersistentSettings> settings, std::shared_ptr<QelQualitySettings> quality)
    : defaultQualityToggle(std::make_shared<SettingsToggleViewModel>(settings->isDefaultQuality())),
      _settings(settings), _quality(quality), _isInitialPresetLow(quality->currentPreset()->_isLowPreset),
      _initialIsDefaultValue(settings->isDefaultQuality().value()),
      _initialIndex(settings->selectedQualityPresetIndex().value()) {
    for (int32_t index = settings->qualityPresetsCount(); index-- > 0;)
        presets.Add(std::make_shared<QualityPresetViewModel>(index, settings, quality));
}

void QualitySettingsViewModel::ResetToInitial() const {
    _settings->selectedQualityPresetIndex().value(_initialIndex);
    _settings->isDefaultQuality().value(_initialIsDefaultValue);
}

SettingsWindowGraphicsPageViewModel::SettingsWindowGraphicsPageViewModel(
    std::shared_ptr<QualitySettingsViewModel> qualitySettings, std::shared_ptr<IPersistentSettings> settings)
    : qualitySettings(std::move(qualitySettings)), fpsToggle(std::make_shared<SettingsToggleViewModel>([settings] {
          return settings->fps().value() == fpsEnabledValue;
      }, [settings](bool isOn) { settings->fps().value(isOn ? fpsEnabledValue : fpsDisabledValue); })) {}

} // namespace Kvd::Settings::Presentation
