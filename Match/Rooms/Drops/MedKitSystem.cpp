#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/BindViewSystem.h"
#include "Core/Views/LinkedView.h"
#include "Diagnostics/Log.h"
#include "Records/Drops.h"
#include "Records/Modifiers.h"
#include "Rooms/Drops/DropEntities.h"
#include "Rooms/Drops/DropItemView.h"
#include "Types/Describe.h"

namespace Gameplay::ECS::Systems {

// Shows a med kit where its body is.
struct MedKitView final : LinkedView<GameEntity> {
    void Draw() override {
        const Transform& carrier = entity().Get<MedKitComponent>().medkitDrop->view()._container->transform;
        Object().transform.position(carrier.position());
        Object().transform.rotation(carrier.rotation());
    }
};
DESCRIBED(MedKitView)
DESCRIBE(MedKitView, BASE(Component))

namespace {

// Drops med kits. A kit waits a moment, lies until its taker is hurt and near, flies to him and heals him.
class MedKitSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _requests) {
            const auto& request = event.Get<DropItemEventComponent>();
            if (const auto item = request.dropItem.As<MedKitItemRef>()) SpawnMedkit(item, request);
        }
        for (const GameEntity kit : _kits) Update(kit, kit.Get<MedKitComponent>());
    }

private:
    using State = MedKitComponent::State;
    static constexpr float FlyDuration = 0.5f; // seconds

    void SpawnMedkit(Ref<MedKitItemRef> item, const DropItemEventComponent& request) {
        const GameEntity kit =
            CreateDropEntity(_contexts, _contexts.singleton.services().gameplayCommonRef->medKitPrefab, request);
        const SceneObject& object = *kit.Get<GameObjectComponent>().go;
        const Handle<MedkitDrop> drop = object.GetComponent<MedkitDrop>();
        drop->view().Init(request.position + Vector3{0, 0.5f, 0}, {}, item->medicineDistanceTaking, false);
        kit.Add<MedKitComponent>(drop, request.autoPickUpEntityCharacterId, item);
        AddDropMoveToPlayer(_contexts.game, kit, object);
    }

    void Update(GameEntity entity, MedKitComponent& kit) {
        const bool isAutoCollecting = _contexts.singleton.uniqueEntity().Has<AutoCollectDropComponent>();
        const float deltaTime = _contexts.game.Get<TimeComponent>().deltaTime;
        if (kit.state == State::Waiting) {
            const bool isWaiting = !isAutoCollecting && kit.time < kit.itemRef->medicineDelay;
            kit.time = isWaiting ? kit.time + deltaTime : 0;
            if (!isWaiting) kit.state = State::Idle;
            return;
        }
        const GameEntity taker = _contexts.game.Find<EntityIdComponent>(kit.autoGatherEntityCharacterId);
        if (!taker) return LOG(Warn, "Target character for med kit not found");
        if (IsHeroDown(_contexts.game)) return; // a revive sets his health, so the kit would be lost
        const auto& health = taker.Get<HealthComponent>();
        if (kit.state == State::Idle) {
            if (health.health >= health.maxHealth) return;
            if (!isAutoCollecting && !kit.medkitDrop->view().IsWithinRadius(GetPosition(taker))) return;
            kit.state = State::Flying;
            return StartFlyingTo(entity, taker, FlyDuration);
        }
        kit.time += deltaTime;
        if (kit.time < FlyDuration) return;
        CreateHealEvent(_contexts.events, kit.autoGatherEntityCharacterId,
            kit.itemRef->medicineEffectStrength / 100.f * health.maxHealth, HUDVFXType::Heal, kit.itemRef->medicineSFX,
            true);
        CreateEvent<MedkitTakenEventComponent>(
            _contexts.events, kit.autoGatherEntityCharacterId, kit.itemRef, health.health);
        entity.Set<ToDeleteComponent>(true);
    }

    const EventsGroup _requests = GetActiveDropEvents(_contexts.events);
    const GameGroup _kits = _contexts.game.GetGroup<AllOf<MedKitComponent>>();
};
const MatchSystem<MedKitSystem> medKitSystem;

struct BindMedKitViewSystem final : BindViewSystem<GameContext> {
    explicit BindMedKitViewSystem(Contexts& contexts)
        : BindViewSystem(contexts, contexts.game.GetGroup<AllOf<MedKitComponent>>()), _singleton(contexts.singleton) {}

    Async<Handle<SceneObject>> FindPrefab(GameEntity, CancellationToken) override {
        return FindTemplate(_singleton.services().gameplayCommonRef->medKitViewPrefab);
    }

private:
    SingletonContext& _singleton;
};
const MatchSystem<BindMedKitViewSystem> bindMedKitViewSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
