#pragma once
#include "Armory/ArmoryPresetsModel.h"
#include "DI/OwnScope.h"
#include "Quality/QelQualitySettings.h"
#include "Screens/Settings/SettingsToggleViewModel.h"
#include "Settings/PersistentSettings.h"

// The pages of the settings window whose values take effect at once and are kept on the device.
namespace Kvd::Settings::Presentation {

using Common::QualitySettings::QelQualitySettings;
using Ibo::UI::Root::IPersistentSettings;

struct ISettingsWindowPageViewModel {
    virtual ~ISettingsWindowPageViewModel() = default;
};
DESCRIBED(ISettingsWindowPageViewModel)

class SettingsWindowGameplayPageViewModel final : public ISettingsWindowPageViewModel {
public:
    SettingsWindowGameplayPageViewModel(std::shared_ptr<IPersistentSettings> settings, OwnScope scope);

    float sensitivity() const { return static_cast<float>(_settings->sensitivity().value()); }
    void sensitivity(float value) { _settings->sensitivity().value(static_cast<int32_t>(std::lrint(value))); }
    LocalizedStringId armoryPresetsHint() const; // says what the switch does as it stands
    bool canCustomizeHud() const;
    void ShowHudCustomizationDialog() const;

    SettingsToggle aimAssistanceToggle, skipRepeatingCutscenesToggle;
    SettingsToggle armoryPresetsToggle; // nullptr without the meta game, or a weapon in two versions

private:
    const std::shared_ptr<IPersistentSettings> _settings;
    const OwnScope _scope;
};
DESCRIBED(SettingsWindowGameplayPageViewModel)

// Volumes are whole percentages, as floats for their sliders.
class SettingsWindowSoundPageViewModel final : public ISettingsWindowPageViewModel {
public:
    explicit SettingsWindowSoundPageViewModel(std::shared_ptr<IPersistentSettings> settings)
        : _settings(std::move(settings)) {}

    float soundVolumePercent() const { return Read(_settings->sound()); }
    void soundVolumePercent(float percent) { Write(_settings->sound(), percent); }
    float musicVolumePercent() const { return Read(_settings->music()); }
    void musicVolumePercent(float percent) { Write(_settings->music(), percent); }
    float voiceoverVolumePercent() const { return Read(_settings->voiceover()); }
    void voiceoverVolumePercent(float percent) { Write(_settings->voiceover(), percent); }

private:
    static float Read(const ReactiveProperty<float>& volume) { return std::rint(volume.value() * 100); }
    static void Write(const ReactiveProperty<float>& volume, float percent) {
        volume.value(std::clamp(std::rint(percent), 0.f, 100.f) * 0.01f);
    }

    const std::shared_ptr<IPersistentSettings> _settings;
};
DESCRIBED(SettingsWindowSoundPageViewModel)

class QualityPresetViewModel final {
public:
    QualityPresetViewModel(
        int32_t index, std::shared_ptr<IPersistentSettings> settings, std::shared_ptr<QelQualitySettings> quality)
        : nameId(quality->GetPreset(index)->qualitySettingsLid), _index(index), _settings(std::move(settings)),
          _quality(std::move(quality)) {}

    bool isSelected() const { return _quality->currentPreset() == _quality->GetPreset(_index); }
    bool isDefaultQuality() const { return _settings->isDefaultQuality().value(); }
    // While the device's default is in force, the choice is only remembered.
    void Select() const {
        _settings->selectedQualityPresetIndex().value(_index);
        if (!isDefaultQuality()) _quality->SetPreset(_index); // also ends the trial of another preset
    }

    const LocalizedStringId nameId;

private:
    const int32_t _index;
    const std::shared_ptr<IPersistentSettings> _settings;
    const std::shared_ptr<QelQualitySettings> _quality;
};
DESCRIBED(QualityPresetViewModel)

// The choice of quality, and what it was when the window opened.
class QualitySettingsViewModel final {
public:
    QualitySettingsViewModel(
        std::shared_ptr<IPersistentSettings> settings, std::shared_ptr<QelQualitySettings> quality);

    // Must the meta game load anew? It must after a change between a low preset and another one.
    bool isSoftRestartNeeded() const { return _quality->currentPreset()->_isLowPreset != _isInitialPresetLow; }
    void ResetToInitial() const;

    List<std::shared_ptr<QualityPresetViewModel>> presets; // the highest index first
    SettingsToggle defaultQualityToggle;

private:
    const std::shared_ptr<IPersistentSettings> _settings;
    const std::shared_ptr<QelQualitySettings> _quality;
    const bool _isInitialPresetLow, _initialIsDefaultValue;
    const int32_t _initialIndex;
};
DESCRIBED(QualitySettingsViewModel)

struct SettingsWindowGraphicsPageViewModel final : ISettingsWindowPageViewModel {
    static constexpr int32_t fpsEnabledValue = 60, fpsDisabledValue = 30;

    SettingsWindowGraphicsPageViewModel(
        std::shared_ptr<QualitySettingsViewModel> qualitySettings, std::shared_ptr<IPersistentSettings> settings);

    const std::shared_ptr<QualitySettingsViewModel> qualitySettings;
    SettingsToggle fpsToggle;
};
DESCRIBED(SettingsWindowGraphicsPageViewModel)

} // namespace Kvd::Settings::Presentation
