#include "Run/GameplayRegistrator.h"

#include "Core/GameplayScopeEntry.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Pooling/GameObjectPool.h"
#include "Records/GameConfig.h"
#include "Run/CalculatedData.h"
#include "Run/RegionGameplay.h"

namespace Gameplay {

using Jub::DI::IScope;

static std::shared_ptr<RunDataManager> MakeRunData(IScope& scope) {
    const auto run = std::make_shared<RunDataManager>(
        *scope.Resolve<GameplayOptions>(), *scope.Resolve<IReference>(), scope.Resolve<GameplayDrop>());
    if (const auto saved = scope.TryResolve<GameplayState>()) {
        run->Restore(*saved);
        run->gameplayDrop->SetCounters(saved->dropCounters);
    }
    return run;
}

static std::shared_ptr<AnalyticGameplayStats> MakeStats(IScope& scope) {
    const auto run = scope.Resolve<RunDataManager>();
    return std::make_shared<AnalyticGameplayStats>(run->health, run->maxHealth);
}

std::shared_ptr<GameplayDrop> GameplayRegistrator::CreateRunDrop(int64_t seed) {
    struct SeededDrop {
        SystemRandomGenerator random;
        GameplayDrop drop{random};

        explicit SeededDrop(int32_t seed) : random(seed) {}
    };
    const auto owner = std::make_shared<SeededDrop>(static_cast<int32_t>(seed));
    return {owner, &owner->drop};
}

void GameplayRegistrator::RegisterGameplay(Jub::DI::IScopeConfiguration& scope) {
    scope.Register<Ref<GameplayCommonRef>>(
        [](IScope& services) { return (*services.Resolve<Ref<GameConfigRef>>())->gameplayCommonRef; });
    scope.Share<RunDataManager>(MakeRunData);
    scope.Share<AnalyticGameplayStats>(MakeStats);
    scope.Bind<ICalculatedData, CalculatedData>();
    // The runner comes before the pool, so that its room is unloaded first when the scope is disposed.
    scope.Share<RegionGameplay>([](IScope& services) { return std::make_shared<RegionGameplay>(services); });
    scope.Bind<Kvd::Pooling::IAsyncGameObjectPool, Kvd::Pooling::GameObjectPool>();
    GameplayScopeEntry::RegisterAll(scope);
}

} // namespace Gameplay
