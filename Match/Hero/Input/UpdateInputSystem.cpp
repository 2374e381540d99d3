#include "Combat/Movement/CharacterContacts.h"
#include "Combat/Weapons/FireConditions.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/NavMeshInfo.h"
#include "Core/RunData/CheatConfig.h"
#include "Hero/Controls/Controls.h"
#include "Navigation/Navigation.h"
#include "Physics/Casts.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

// Returns the nearest of eight points around the position that the player can drop onto.
std::optional<Vector3> GetClosestWalkablePosition(Vector3 position) {
    constexpr float probeDistance = 3, sampleTolerance = 10, navMeshThresholdSqr = 0.1f;
    constexpr Vector3 castOffset{0, 0.1f, 0};
    const auto flatSqrDistance = [](Vector3 a, Vector3 b) { return std::pow(a.x - b.x, 2) + std::pow(a.z - b.z, 2); };
    std::optional<Vector3> best;
    for (const float angle : {0, -45, 45, -90, 90, -135, 135, -180}) {
        const Vector3 probe = position + Quaternion::Euler({0, angle, 0}) * Vector3{0, 0, probeDistance};
        const auto point = Navigation::Sample(probe, sampleTolerance, Common::NavMeshInfo::AreaMasks[0]);
        if (!point || point->y > position.y || flatSqrDistance(*point, probe) > navMeshThresholdSqr) continue;
        if (best && flatSqrDistance(*point, position) >= flatSqrDistance(*best, position)) continue;
        const Vector3 above = Vector3{point->x, position.y, point->z} + castOffset;
        if (!Physics::Linecast(position + castOffset, above, Common::LayerConsts::MoveMask).collider &&
            !Physics::Linecast(*point, above, Common::LayerConsts::MoveMask).collider)
            best = point;
    }
    return best;
}

// Returns what is added to the player's move while he stands on a bot or on a slide-off collider.
Vector3 GetSlideOffMovement(GameEntity character, const Transform& body, float dt) {
    constexpr float arrivalSqr = 0.01f, movingSqr = 0.1f, turnRadiansPerSecond = 180 * RadiansPerDegree;
    if (!character.Has<CharacterSlideOffComponent>() || !character.Has<CharacterVelocityComponent>()) return {};
    auto& [script, target] = character.Get<CharacterSlideOffComponent>();
    const std::optional<Vector3> saved = std::exchange(target, {});
    if (!script || !script->MustSlideOff()) return {};
    script->ResetSlideOffCollider();
    target = saved ? saved : GetClosestWalkablePosition(body.position());
    if (!target) return {};

    constexpr Vector3 flat{1, 0, 1}, down{0, -1, 0};
    const Vector3 offset = (*target - body.position()) * flat;
    const Vector3 velocity = character.Get<CharacterVelocityComponent>().localLinearVelocity * flat;
    if (Dot(offset, offset) < arrivalSqr)
        target.reset();
    else if (Dot(velocity, velocity) > movingSqr)
        return TurnTowards(body.rotation() * Normalize(velocity), offset, dt * turnRadiansPerSecond) + down;
    return offset + down;
}

// Fills the player's command record. There is no fire button: the weapon fires while the crosshair is on a target.
class UpdateInputSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!Controls::AreThere(_contexts)) return;
        for (const GameEntity character : _players) {
            const Transform& body = character.Get<TransformComponent>().transform->transform;
            const Vector2 stick = Controls::GetMove();
            auto& command = character.Get<CommandInputComponent>();
            command.move = body.rotation() * Vector3{stick.x, 0, stick.y} +
                           GetSlideOffMovement(character, body, GetPassDeltaTime(_contexts.events));
            command.isFiring = GetFireInput(character) || GetCheats(_contexts.singleton).isManualFirePressed;
            command.reloadWeapon =
                Controls::TakePress(Controls::Reload) ? ReloadWeaponType::Reload : ReloadWeaponType::None;
        }
    }

private:
    bool GetFireInput(GameEntity character) const {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<MatchStarted>() || !match.Get<MatchStarted>().started || match.Has<PausedComponent>())
            return false;
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
        return weapon.Has<WeaponConfigComponent>() && IsFireAllowed(_contexts.game, character) &&
               HasTargetAvailableForShooting(character, *weapon.Get<WeaponConfigComponent>().weaponConfig);
    }

    const GameGroup _players =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, ActiveCharacterComponent, CommandInputComponent, TransformComponent>>();
};
const MatchSystem<UpdateInputSystem> updateInputSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
