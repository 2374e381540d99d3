#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/NavMeshInfo.h"
#include "Core/ServiceLocator.h"
#include "Navigation/Navigation.h"
#include "Physics/Casts.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"

// Grenades and mines leave smaller ones behind, which don't do so again. The buffs of any character count for all of
// them.
namespace Gameplay::ECS::Systems {

namespace {

template<class Explosion, class Buff> class SplitBuffSystem : public ReactiveSystem<EventsContext> {
public:
    explicit SplitBuffSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<Explosion>, NoneOf<InactiveComponent>>().Added()}),
          _contexts(contexts) {}

protected:
    virtual void Split(const Explosion& explosion, const Buff& buff) = 0;

    IRandomHelper& Random() const { return *_contexts.singleton.services().random; }

    Contexts& _contexts;

private:
    void React(const std::vector<EventsEntity>& events) final {
        for (const EventsEntity event : events) {
            const auto& explosion = event.Get<Explosion>();
            if (explosion.projectileData->isSecondary) continue;
            for (const ModifiersEntity entity : _buffs) {
                const Buff& buff = entity.Get<Buff>();
                for (int32_t i = 0; i < buff.splitCount; i++) Split(explosion, buff);
            }
        }
    }

    const ModifiersGroup _buffs = _contexts.modifiers.template GetGroup<AllOf<Buff>, NoneOf<ToDeleteComponent>>();
};

class GrenadeSplitBuffSystem final : public SplitBuffSystem<ExplodeGrenadeEventComponent, GrenadeSplitBuffComponent> {
public:
    using SplitBuffSystem::SplitBuffSystem;

private:
    void Split(const ExplodeGrenadeEventComponent& explosion, const GrenadeSplitBuffComponent& buff) override {
        auto data = MakeProjectileData(_contexts.singleton, explosion.projectileConfig->projectileRef->damageRef);
        data->damageCoef = buff.damageCoef;
        data->isSecondary = true;
        data->ignoreCharacterId = explosion.targetCharacterId;
        CreateEvent(_contexts.events, EventLife::ThisPass)
            .Add<CreateGrenadeEventComponent>(
                CreateGrenadeEventComponent{.entityCharacterId = explosion.entityCharacterId,
                    .origin = explosion.origin,
                    .throwVector = GetThrowVector(buff.radius, buff.throwVelocity),
                    .startTime = _contexts.game.Get<TimeComponent>().time,
                    .targetEntityCharacterId = EntityId::None,
                    .projectileConfig = explosion.projectileConfig,
                    .projectileData = std::move(data)});
    }

    // In a high arc to a point so far away, or as far as it goes.
    Vector3 GetThrowVector(float distance, float speed) const {
        const float sine = speed > 0 ? std::min(Physics::Gravity * distance / (speed * speed), 1.f) : 1;
        const float angle = (std::numbers::pi_v<float> - std::asin(sine)) / 2;
        return Random().GetOnUnitCircle(speed * std::cos(angle)) + Vector3{0, speed * std::sin(angle), 0};
    }
};
const MatchSystem<GrenadeSplitBuffSystem> grenadeSplitBuffSystem;

class MineSplitBuffSystem final : public SplitBuffSystem<ExplodeMineEventComponent, MineSplitBuffComponent> {
public:
    using SplitBuffSystem::SplitBuffSystem;

private:
    void Split(const ExplodeMineEventComponent& explosion, const MineSplitBuffComponent& buff) override {
        auto data = MakeProjectileData(_contexts.singleton, explosion.mineConfig->minePropertiesRef->damageRef);
        data->damageCoef = buff.damageCoef;
        data->isSecondary = true;
        CreateEvent(_contexts.events, EventLife::NextPass)
            .Add<CreateMineEventComponent>(CreateMineEventComponent{.entityCharacterId = explosion.entityCharacterId,
                .origin = GetSpawnPosition(explosion.origin, buff.radius),
                .startTime = _contexts.game.Get<TimeComponent>().time,
                .maxNumberOnScene = buff.countLimit,
                .mineConfig = explosion.mineConfig,
                .projectileData = std::move(data)});
    }

    // Returns a reachable point about `radius` from `origin`.
    Vector3 GetSpawnPosition(Vector3 origin, float radius) const {
        constexpr int32_t maxTries = 30;
        constexpr float tolerance = 0.3f;
        constexpr int32_t mask = Common::NavMeshInfo::AreaMasks[0];
        const auto source = Navigation::Sample(origin, tolerance, mask);
        if (!source) return origin;
        for (int32_t i = 0; i < maxTries; i++) {
            const auto point = Navigation::Sample(*source + Random().GetOnUnitCircle(radius), radius, mask);
            if (point && Navigation::FindPath(*source, *point, mask).IsValid()) return *point;
        }
        return *source;
    }
};
const MatchSystem<MineSplitBuffSystem> mineSplitBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
