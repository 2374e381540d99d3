#include "Core/Components/ShotEvents.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Records/Damage.h"

namespace Gameplay::ECS::Systems {

namespace {

// A bullet explodes where it hits.
struct Handle_ExplodeShotEventSystem final : ReactiveSystem<EventsContext> {
    explicit Handle_ExplodeShotEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<ExplodeShotEventComponent>>().Added()}), _contexts(contexts) {}

    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            const auto& [damageCoef, radius, vfxName, position] = event.Get<ExplodeShotEventComponent>();
            const auto& shot = event.Get<WeaponShotDataComponent>().weaponShotData;
            const Ref<WeaponRef> weapon = shot->weaponConfig->weaponRef;
            auto data = MakeProjectileData(_contexts.singleton, weapon->damageRef);
            data->damageCoef = damageCoef;
            CreateSphereDamageInvokeEventEntity(_contexts.events, {.casterId = shot->invokerId,
                                                                      .position = position,
                                                                      .projectileData = std::move(data),
                                                                      .damageRadius = radius,
                                                                      .damageTags = weapon->damageRef->tags.Clone(),
                                                                      .damageSourceRef = weapon});
            VfxEntityFactory(_contexts.vfx).PlayScalable(vfxName, position, nullptr, radius);
        }
    }

private:
    Contexts& _contexts;
};
const MatchSystem<Handle_ExplodeShotEventSystem> handle_ExplodeShotEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
