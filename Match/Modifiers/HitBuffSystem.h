#pragma once
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

// Buffs that answer to the hits of weapons.
class HitBuffSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _hits)
            Handle(event, event.Get<WeaponHitEventComponent>(), event.Get<WeaponShotDataComponent>().weaponShotData);
    }

protected:
    virtual void Handle(
        EventsEntity event, const WeaponHitEventComponent& hit, const std::shared_ptr<WeaponShotData>& shot) = 0;

    // The shot goes on from here, in the next pass.
    static std::shared_ptr<WeaponShotData> Follow(const WeaponShotData& shot, Vector3 origin) {
        auto copy = std::make_shared<WeaponShotData>(shot);
        copy->shootRay.origin = origin;
        copy->isSecondaryShot = true;
        copy->ammoToConsume = 0;
        return copy;
    }

private:
    const EventsGroup _hits = _contexts.events.GetGroup<AllOf<WeaponHitEventComponent, WeaponShotDataComponent>>();
};

} // namespace Gameplay::ECS::Systems
