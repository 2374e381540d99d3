#include "Core/Events/DropEvents.h"

#include "Core/Components/Bots.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/IDropItemInfo.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Records/Drops.h"
#include "Types/Quaternion.h"

namespace Gameplay {

namespace {

constexpr Vector3 Up = {0, 1, 0};

Vector3 DrawVelocity(SingletonContext& singleton, const IDropItemInfo* info, std::optional<Vector3> forward) {
    const GameplayCommonRef& common = *singleton.services().gameplayCommonRef;
    IRandomHelper& random = *singleton.services().random;
    const auto draw = [&](std::optional<Vector2> own, float min, float max) {
        return random.GetRange(own ? own->x : min, own ? own->y : max);
    };
    const float speed =
        draw(info ? info->velocityMinMax() : std::nullopt, common.dropRandomVelocityMin, common.dropRandomVelocityMax);
    const float tilt =
        draw(info ? info->verAngleMinMax() : std::nullopt, common.dropRandomAngleMin, common.dropRandomAngleMax);
    const Vector3 axis = forward ? -*forward : Vector3{0, 0, 1};
    const float spread = info ? info->horAngleMax() : 0;
    const float heading = forward ? random.GetRange(-spread, spread) - 90 : random.GetRange(0.f, 360.f);
    return Quaternion::AngleAxis(heading, Up) * (Quaternion::AngleAxis(tilt, axis) * (Up * speed));
}

} // namespace

Vector3 GetRandomVelocity(SingletonContext& singleton, std::optional<Vector3> forward) {
    return DrawVelocity(singleton, nullptr, forward);
}

EventsEntity CreateDropItemEvent(Contexts& contexts, GameEntity receiver, Ref<DropItemRef> item, int64_t amount,
    const DropTriggerComponent& trigger, int32_t index, int32_t count) {
    const GameEntity source = contexts.game.Find<EntityIdComponent>(trigger.triggerEntityId);
    const IDropItemInfo* info =
        source.Has<DropItemInfoComponent>() ? source.Get<DropItemInfoComponent>().dropItemInfo.Get() : nullptr;
    const Vector3 position = info ? info->dropPosition() : trigger.triggerPosition;
    Vector3 velocity = DrawVelocity(contexts.singleton, info, info ? std::optional(info->dropForward()) : std::nullopt);
    if (const auto visual = item.As<VisualDropItemRef>(); visual && visual->velocityMultiplier > 0)
        velocity *= visual->velocityMultiplier;
    if (info && index == 1) VfxEntityFactory(contexts.vfx).Play(info->dropVfxName(), position, nullptr);

    const EventsEntity event = trigger.dropDelay > 0
                                   ? CreateDelayedEvent(contexts.events,
                                         contexts.game.Get<TimeComponent>().time + (index - 1) * trigger.dropDelay)
                                   : CreateEvent(contexts.events, EventLife::ThisPass);
    if (trigger.triggerEntityId.IsValid())
        event.Add<DropItemTriggerObjectComponent>(
            trigger.triggerEntityId, index == count, index == 1 && source.Has<BossCharacterComponent>());
    event.Add<DropItemEventComponent>(
        DropItemEventComponent{.autoPickUpEntityCharacterId = receiver.Get<EntityIdComponent>().id,
            .dropItem = item,
            .count = amount,
            .position = position,
            .velocity = velocity});
    return event;
}

void AddWeaponDropItemEvent(
    SingletonContext& singleton, EventsEntity drop, Ref<WeaponRef> weapon, int32_t ammoAmount, int32_t clipSize) {
    drop.Add<WeaponDropItemEventComponent>(CreateWeaponConfiguration(singleton, weapon), ammoAmount, clipSize);
}

} // namespace Gameplay
