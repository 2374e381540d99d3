#include "Core/Components/Drops.h"
#include "Core/MatchSystem.h"
#include "Rooms/WeaponDrops/WeaponDrop.h"

namespace Gameplay::ECS::Systems {
namespace {

// Pushes loose weapons apart, so that each can be looked at.
class WeaponDropRepelSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        _loose.clear();
        for (const GameEntity entity : _drops) {
            WeaponDrop* drop = GetWeaponDropObject(entity).As<WeaponDrop>();
            if (!drop) continue;
            for (WeaponDrop* earlier : _loose) Repel(*earlier, *drop);
            _loose.push_back(drop);
        }
    }

private:
    static void Repel(WeaponDrop& first, WeaponDrop& second) {
        constexpr float nearest = 1e-5f;
        Vector3 offset = second.Object().transform.position() - first.Object().transform.position();
        if (Dot(offset, offset) > first._repelRadius * second._repelRadius) return;
        offset.y = 0;
        const float distance = std::max(Length(offset), nearest);
        const Vector3 direction = distance > nearest ? offset / distance : Vector3{1, 0, 0};
        first.Repel(-direction, distance);
        second.Repel(direction, distance);
    }

    const GameGroup _drops = _contexts.game.GetGroup<AllOf<WeaponDropComponent>>();
    std::vector<WeaponDrop*> _loose;
};
const MatchSystem<WeaponDropRepelSystem> weaponDropRepelSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
