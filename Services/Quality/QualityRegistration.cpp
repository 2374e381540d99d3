/*
 * Connects the player's quality choice to the store of presets and shares both in the root scope.
 * Two observable properties, whether the default is used and which index is chosen, drive handlers
 * that apply a preset in the store and then publish the selected one. The store needs its
 * configuration and the stored preset before the wiring reads from it; resolving the settings
 * through the scope sees to this, because that resolves the store first.
 */
#include "Quality/QualityRegistration.h"

#include "Startup/RootScopeEntry.h"
#include "Startup/StartOption.h"
#include "Streams/CompositeDisposable.h"
#include "Text/Format.h"

namespace Common::QualitySettings {

using Kvd::Ibo::UI::Root::IQualityPersistentSettings;

namespace {

struct WiredQualitySettings {
    WiredQualitySettings(
        const std::shared_ptr<Preferences>& preferences, const std::shared_ptr<QelQualitySettings>& store)
        : quality(store), settings(preferences, [store] { return store->GetPresetsCount(); }, [store] {
              return store->currentPreset() ? store->currentPreset()->_presetName : String();
          }) {
        // A result of -1 means that no name is stored, or one that this device is not offered;
        // both count as the default.
        const int32_t stored = quality->GetDevicePresetIndexFromPlayerPrefs();
        settings.isDefaultQuality().value(stored < 0);
        // The name is what counts: the launcher stores only that.
        if (stored >= 0) settings.selectedQualityPresetIndex().value(stored);
        // Subscribing delivers the current value at once; Skip(1) drops it, so that the start
        // neither applies nor stores a preset again.
        settings.isDefaultQuality().Skip(1).Subscribe([this](bool isDefault) {
            OnDefaultChanged(isDefault);
        }).AddTo(subscriptions);
        settings.SetSelectedQualityPreset(quality->GetPreset(SelectedIndex()));
        settings.selectedQualityPresetIndex().Skip(1).Subscribe([this](int32_t index) {
            OnIndexChanged(index);
        }).AddTo(subscriptions);
    }

    // A stored name wins over the index property. Without one the index is clamped: with 4
    // presets, 6 gives 3, and with no presets the result is 0.
    int32_t SelectedIndex() const {
        const int32_t stored = quality->GetDevicePresetIndexFromPlayerPrefs();
        const int32_t last = std::max(quality->GetPresetsCount() - 1, 0);
        return stored >= 0 ? stored : std::clamp(settings.selectedQualityPresetIndex().value(), 0, last);
    }

    void OnDefaultChanged(bool isDefault) {
        if (isDefault)
            quality->SetDefaultPreset();
        else
            quality->SetPreset(SelectedIndex());
        settings.SetSelectedQualityPreset(quality->GetPreset(SelectedIndex()));
    }

    void OnIndexChanged(int32_t index) {
        // Without a stored preset name, a new index applies nothing in the store; it is kept for
        // when the default is switched off.
        if (const int32_t count = quality->GetPresetsCount(); quality->GetDevicePresetIndexFromPlayerPrefs() >= 0) {
            if (index < 0 || index >= count)
                throw ArgumentException(
                    Format("index == {0} is ot of range (min == 0, max == {1}, value = {2}, presetsCount = {3})", index,
                        count - 1, index, count),
                    "index");
            quality->SetPreset(index);
        }
        settings.SetSelectedQualityPreset(quality->GetPreset(SelectedIndex()));
    }

    const std::shared_ptr<QelQualitySettings> quality;
    Kvd::Ibo::UI::Root::QualityPersistentSettings settings;
    // Declared last, so that it is destroyed first: the handlers use this object and its settings.
    CompositeDisposable subscriptions;
};

const StartOption qualityOption("--quality",
    {"NAME", "draw with this preset, such as Ultra, on any machine",
        [](Jub::DI::IScope& root, const String& name) { root.Resolve<QelQualitySettings>()->TryOut(name); }});

std::shared_ptr<QelQualitySettings> MakeQualityStore(Jub::DI::IScope& scope) {
    const auto quality = std::make_shared<QelQualitySettings>(scope.Resolve<Preferences>());
    quality->Init(QelQualityConfiguration::BuiltIn());
    quality->SetDevicePresetFromPlayerPrefs();
    return quality;
}

std::shared_ptr<IQualityPersistentSettings> MakePlayersQuality(Jub::DI::IScope& scope) {
    return MakeQualityPersistentSettings(scope.Resolve<Preferences>(), scope.Resolve<QelQualitySettings>());
}

const RootScopeEntry qualityRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<QelQualitySettings>(MakeQualityStore);
    scope.Share<IQualityPersistentSettings>(MakePlayersQuality);
});

} // namespace

std::shared_ptr<IQualityPersistentSettings> MakeQualityPersistentSettings(
    const std::shared_ptr<Preferences>& preferences, const std::shared_ptr<QelQualitySettings>& quality) {
    const auto wired = std::make_shared<WiredQualitySettings>(preferences, quality);
    // Points at the settings but owns the whole wired object, so the subscriptions live as long as
    // somebody holds the settings.
    return {wired, &wired->settings};
}

} // namespace Common::QualitySettings
