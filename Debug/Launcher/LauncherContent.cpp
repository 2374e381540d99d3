#include "Launcher/LauncherContent.h"

#include "AbTesting/ABTestingStateFactory.h"
#include "Assets/IAssetProvider.h"
#include "Diagnostics/Log.h"
#include "Dlc/DlcMetaFactoryAsync.h"
#include "Files/Folders.h"
#include "Records/DlcConfig.h"
#include "Rules/TimeContext.h"
#include "SoundManager/Configuration/ISoundManagerConfiguration.h"
#include "SoundManager/Configuration/SoundManagerConfigurationData.h"
#include "SoundManager/ISoundManager.h"

namespace Roomfall {

LauncherContent::LauncherContent(Jub::DI::IScope& root, Ref<GameConfigRef> config)
    : _root(std::static_pointer_cast<Jub::DI::IConfigurableScope>(root.shared_from_this())), _config(config) {}

LauncherContent::~LauncherContent() {
    Guard([this] { _ending.Cancel(); });
    Guard([this] { _tasks.Cancel(); });
    if (_contentScope) Guard([this] { _contentScope->Dispose(); });
}

Async<> LauncherContent::DownloadBundles(RuntimeGameProperties properties) {
    using namespace Kvd::Features::DLC;
    using namespace Kvd::Features::AbTesting;
    if (properties.dlcSourceType == decltype(properties.dlcSourceType)::EditorAssets) co_return;
    const CancellationToken token = _ending.Token();
    // These preferences are never saved, so that the player's own variant stays as it is.
    const auto unsaved = std::make_shared<Preferences>(Folders::Current().cache + "/launcherABTesting");
    const auto abTesting = std::make_shared<ABTestingStateFactory>(std::make_shared<AbTestingStorage>(unsaved),
        std::make_shared<RuntimeGameProperties>(properties),
        _root->Resolve<Kvd::DownloadableFiles::IDownloadableFilesFactory>(),
        _root->Resolve<Kvd::Meta::Fabrication::IUrlQueryMixer>());
    const Async<Map<String, String>> settings = abTesting->Fetch("", _root->Resolve<ITimeContext>()->utcTime());
    co_await settings;
    const Ref<DlcConfigRef> dlc = _config->dlcConfig;
    _contentScope = co_await LoadDlcScope(
        _root, true, properties.dlcSourceType, dlc, DlcResourceMap::Create(properties, settings.Result()), token);
    const auto gates = _contentScope->Resolve<IDlcGateAssetManager>();
    for (const Ref<DlcGateRef> gate : {dlc->initial, dlc->allContent}) {
        _gate = std::make_shared<DlcGateViewModel>(gate, gates, _root->Resolve<IDlcLocalizedSizeMetrics>(), nullptr);
        co_await gates->DownloadAsync(gate, token);
        co_await gates->LoadAsync(gate, token);
    }
}

void LauncherContent::AddBundledSounds() {
    using namespace Kvd::SoundManager;
    const String& path = _config->soundManagerContainerInBundles;
    if (path.IsNullOrEmpty()) {
        LOG_AS(AppLogger, Warn, "Sound manager assets for bundles not configured");
    } else if (const auto* assets =
                   _root->Resolve<Kvd::Features::DLC::Providers::IAssetProvider>()->LoadAsset<SoundManagerAssetsData>(
                       path)) {
        const auto sounds = _root->Resolve<ISoundManager>();
        sounds->configuration().AddAssetSource("meta", assets->ToMap());
        _sounds = Disposable([sounds] { sounds->configuration().RemoveAssetSource("meta"); });
    } else {
        LOG_AS(AppLogger, Warn, "Sound manager assets not found in bundles directory");
    }
}

std::optional<float> LauncherContent::GetDownloadProgress() const {
    return _gate && _gate->IsDownloading() ? std::optional(_gate->GetDownloadProgress()) : std::nullopt;
}

} // namespace Roomfall
