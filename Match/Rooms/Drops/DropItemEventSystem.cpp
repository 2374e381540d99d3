#include "Combat/WeaponDrops/WeaponDropData.h"
#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Drops.h"
#include "Rooms/Drops/DropEntities.h"
#include "Rooms/Drops/DropItemView.h"

namespace Gameplay::ECS::Systems {
namespace {

// Throws the requested items into the room. Those of a chest bounce; others slide off ledges towards the hero.
class DropItemEventSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _requests) {
            const auto origin = event.Has<DropItemTriggerObjectComponent>()
                                    ? event.Get<DropItemTriggerObjectComponent>()
                                    : DropItemTriggerObjectComponent();
            const GameEntity source = _contexts.game.Find<EntityIdComponent>(origin.triggerObjectEntityId);
            const bool isFromObject = source.Has<InteractiveObjectComponent>();
            if (isFromObject && origin.isLastDrop) source.Set<MandatoryInteractiveObjectComponent>(false);
            if (origin.isFirstBossDrop && source.Has<TransformComponent>())
                CreatePlaySfx(_contexts.sfx, Common().bossLootDropSFX.id, GetPosition(source));

            const auto& request = event.Get<DropItemEventComponent>();
            if (const auto item = request.dropItem.As<VisualDropItemRef>(); item && !item->hideVisuals)
                CreateDropItemViewEntity(item, request, isFromObject);
        }
    }

private:
    void CreateDropItemViewEntity(
        Ref<VisualDropItemRef> item, const DropItemEventComponent& request, bool isFromObject) {
        const GameEntity drop = CreateDropEntity(_contexts, Common().dropItemContainerPath, request);
        const Handle<DropItemView> view = drop.Get<GameObjectComponent>().go->GetComponent<DropItemView>();
        view->Init(request.position, request.velocity, Common().dropPickupRadius, isFromObject);
        drop.Add<DropItemViewComponent>(view, item, Common().dropItemPhysicsMoveDuration);
        if (const auto ammo = item.As<AmmoDropItemRef>()) drop.Add<AmmoDropComponent>(ammo, request.ignore);
        if (const auto abilities = item.As<AbilitiesDropItemRef>()) drop.Add<AbilitiesDropComponent>(abilities);
        if (const auto mastery = item.As<MasteryDropItemRef>()) drop.Add<MasteryDropComponent>(mastery);

        SceneObject& visual = GetPooledObject(_contexts, drop, item->dropItemPrefabPath, &*view->_container);
        visual.transform.localPosition({});
        visual.transform.localRotation({});
        visual.transform.localScale({1, 1, 1});
        if (!isFromObject) AddDropMoveToPlayer(_contexts.game, drop, visual);
        if (const auto inventory = item.As<InventoryDropItemRef>(); inventory && inventory->rarityRef) {
            view->InitColors(
                ParseColorString(inventory->rarityRef->colorFx), ParseColorString(inventory->rarityRef->colorOutline));
            view->PlayEffect();
        }
    }

    const GameplayCommonRef& Common() const { return *_contexts.singleton.services().gameplayCommonRef; }

    const EventsGroup _requests = GetActiveDropEvents(_contexts.events);
};
const MatchSystem<DropItemEventSystem> dropItemEventSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
