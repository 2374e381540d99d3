#include "Composition/RootRegistrator.h"
#include "Dlc/DlcMetaFactoryAsync.h"
#include "Quality/OnlineQualitySettingsFactory.h"
#include "Settings/FeatureToggles.h"
#include "Settings/PersistentSettings.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Ibo {

namespace {

using Common::QualitySettings::QelQualitySettings;
using Jub::DI::IScope;

// The root scope outlives every load of the meta game.
Async<> DownloadQualitySettings(IScope* root, Map<String, String> abTesting) {
    if (!abTesting.Contains("quality_settings")) co_return;
    const Features::QualitySettings::OnlineQualitySettingsFactory factory(
        root->Resolve<DownloadableFiles::IDownloadableFilesFactory>());
    const auto quality = root->Resolve<QelQualitySettings>();
    const auto settings = root->Resolve<UI::Root::IQualityPersistentSettings>();
    const String triedOut = quality->triedOut();
    quality->Init(co_await factory.Create(abTesting));
    // The player keeps the preset of his choice by its name or, if there is none of that name any more, by its place.
    if (const int32_t chosen = quality->GetDevicePresetIndexFromPlayerPrefs(); chosen >= 0)
        settings->selectedQualityPresetIndex().value(chosen);
    settings->UpdateQualitySettings();
    if (!settings->isDefaultQuality().value()) quality->SetPreset(settings->selectedQualityPresetIndex().value());
    if (triedOut != nullptr) quality->TryOut(triedOut);
}

std::shared_ptr<FeatureToggles> MakeFeatureToggles(IScope& scope) {
    return std::make_shared<FeatureToggles>(
        scope.Resolve<Preferences>(), [quality = scope.Resolve<QelQualitySettings>()] {
        return !quality->currentPreset() || quality->currentPreset()->_use3DBackground;
    });
}

// What depends on the quality preset while the game loads.
const RootScopeEntry deviceQualityRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<UpdateQualitySettings>(
        [](IScope& services) { return UpdateQualitySettings(std::bind_front(DownloadQualitySettings, &services)); });
    scope.Share<FeatureToggles>(MakeFeatureToggles);
    // Both enumerations go from the best device to the weakest.
    scope.Register<Features::DLC::DlcDeviceTier>(
        [](IScope&) { return static_cast<Features::DLC::DlcDeviceTier>(QelQualitySettings::postFxQuality); });
});

} // namespace

} // namespace Kvd::Ibo
