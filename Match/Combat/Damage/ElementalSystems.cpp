#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Records/Damage.h"

namespace Kvd::Features::Gameplay::Elemental::Runtime::Systems {

namespace {

// A broken shield comes back whole after a pause.
struct UpdateElementalShieldSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _shielded) {
            auto& shield = character.Get<ElementalShieldComponent>();
            if (shield.hp > 0) continue;
            shield.timeFromDepletion += _contexts.game.Get<TimeComponent>().deltaTime;
            if (shield.timeFromDepletion < shield.shieldRef->pauseBeforeRestore) continue;
            shield.timeFromDepletion = 0;
            shield.hp = shield.maxHp;
            CreateEvent<ElementalShieldRestoredEventComponent>(_contexts.events, character.Get<EntityIdComponent>().id);
        }
    }

private:
    const GameGroup _shielded = _contexts.game.GetGroup<AllOf<ElementalShieldComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateElementalShieldSystem> updateElementalShieldSystem;

// The elemental effect of a weapon builds up with each shot, and decays with time.
struct UpdateWeaponElementalEffectStrengthSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float deltaTime = _contexts.game.Get<TimeComponent>().deltaTime;
        if (deltaTime == 0) return;
        for (const GameEntity weapon : _weapons) {
            auto& strength = weapon.Get<WeaponElementalEffectStrengthComponent>();
            strength.current = std::max(strength.current - deltaTime * strength.decreasePerSecond, 0.0f);
        }
        for (const EventsEntity shot : _shots) {
            const GameEntity weapon =
                _contexts.game.Find<EntityIdComponent>(shot.Get<WeaponPrepareShotEventComponent>().weaponId);
            if (!weapon.Has<WeaponElementalEffectStrengthComponent>()) continue;
            auto& strength = weapon.Get<WeaponElementalEffectStrengthComponent>();
            strength.current = std::min(strength.current + strength.increasePerShot, 1.0f);
        }
    }

private:
    const GameGroup _weapons = _contexts.game.GetGroup<AllOf<WeaponElementalEffectStrengthComponent>>();
    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponPrepareShotEventComponent>>();
};
const MatchSystem<UpdateWeaponElementalEffectStrengthSystem> updateWeaponElementalEffectStrengthSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Elemental::Runtime::Systems
