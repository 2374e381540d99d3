#include "Core/Components/ActionEvents.h"
#include "Core/Components/Events.h"
#include "Core/Components/HUD.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IHUDMastery.h"

namespace Gameplay::ECS::Systems {

namespace {

// Fills the mastery bar up to the run's new total, in the time until the choice of an ability would open.
struct GiveMasteryToPlayerPresentationSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_gains.Any(
                [](EventsEntity gain) { return gain.Get<GiveMasterToPlayerEventComponent>().masteryAmount > 0; }))
            return;
        for (const HUDEntity hud : _bars) {
            const RunDataManager& run = _contexts.singleton.runData();
            const auto [level, fraction] = run.GetLevelAndFractionForMastery(run.totalMastery);
            IHUDMastery& bar = *hud.Get<MasteryElementsComponent>().mastery;
            bar.Show();
            bar.UpdateFromValue(level, fraction,
                _contexts.singleton.services().gameplayCommonRef->delayBeforeSelectAbilityDialogAppears);
        }
    }

private:
    const EventsGroup _gains =
        _contexts.events.GetGroup<AllOf<GiveMasterToPlayerEventComponent>, NoneOf<InactiveComponent>>();
    const HUDGroup _bars = _contexts.hUD.GetGroup<AllOf<MasteryElementsComponent>>();
};
const MatchSystem<GiveMasteryToPlayerPresentationSystem> giveMasteryToPlayerPresentationSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
