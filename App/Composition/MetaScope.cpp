#include "Composition/MetaScope.h"

#include "Crashlytics/ICrashlytics.h"
#include "Diagnostics/Log.h"
#include "Dlc/DlcControllableFontService.h"
#include "Pooling/IGameObjectPool.h"
#include "Rules/ClientGameAnalytics.h"
#include "Saves/GameStateProvider.h"
#include "Shell/Common/RootCameras.h"
#include "SoundManager/Configuration/ISoundManagerConfiguration.h"
#include "SoundManager/PrefetchRecipes.h"

namespace Kvd::Meta {

void MetaScope::Dispose() {
    const auto root = std::exchange(_root, nullptr);
    if (!root) return;
    const auto attempt = [](const auto& step) {
        try {
            step();
        } catch (...) {
            LOG_AS(AppLogger, Error, ErrorText(std::current_exception()));
        }
    };
    const auto dispose = [&](auto& part) {
        if (const auto gone = std::exchange(part, nullptr)) attempt([&] { gone->Dispose(); });
    };
    const auto crashlytics = root->Resolve<Crashlytics::ICrashlytics>();
    crashlytics->Breadcrumbs("Start disposing meta.");
    if (meta) attempt([&] { meta->Resolve<IClientGameAnalytics>()->OnApplicationQuit(); });
    root->Resolve<IGameStateProvider>()->gameState = nullptr;
    dispose(meta);
    dispose(texts);
    attempt([&] { root->Resolve<Pooling::IGameObjectPool>()->Clear(); });
    attempt([&] { root->Resolve<Ibo::UI::Root::RootCamerasViewModel>()->ResetGameplayMode(); });
    attempt([&] {
        const auto sounds = root->Resolve<SoundManager::ISoundManager>();
        sounds->configuration().RemoveAssetSource(SoundSource);
        sounds->Cleanup();
        SoundManager::PrefetchRecipes(*sounds, {SoundKind::Interface}); // for the windows of the next load
    });
    dispose(dlc);
    attempt([&] { root->Resolve<Features::DLC::DlcControllableFontService>()->Update(); });
    dispose(auth);
    crashlytics->Breadcrumbs("Complete disposing meta.");
}

} // namespace Kvd::Meta
