#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"

namespace Gameplay::ECS::Systems {

namespace {

// The player hears, sees and feels it when a boss's time is up.
class StartEnragedFXSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (int32_t i = 0; i < _detonations.Count(); i++) {
            const GameEntity player = GetActiveCharacter(_contexts.game);
            if (!player.Has<HealthComponent>() || player.Has<DeadComponent>()) return;
            const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
            CreatePlaySfx(_contexts.sfx, common.bossHardEnrageSFX.id, GetPosition(player));
            if (player.Has<TransformComponent>())
                VfxEntityFactory(_contexts.vfx)
                    .Play(common.bossHardEnrageFX, {}, player.Get<TransformComponent>().transform);
            CreateEvent<CameraShakeEventComponent>(_contexts.events, common.bossHardEnrageShakeFX, GetPosition(player));
        }
    }

private:
    const EventsGroup _detonations =
        _contexts.events.GetGroup<AllOf<EnrageDetonationStartedEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<StartEnragedFXSystem> startEnragedFXSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
