#pragma once
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Contexts.h"
#include "Core/Views/BotKindAnimations.h"
#include "Scene/SceneObject.h"
#include "Types/Rotations.h"

// Small operations that the minds and the systems of bots share.
namespace Gameplay {

// Returns what a component's handle refers to, or nullptr: FindHeld(bot, &MeleeAnimationComponent::meleeAnimation).
template<class C, class T> T* FindHeld(GameEntity entity, Handle<T> C::* handle) {
    return entity.Has<C>() ? (entity.Get<C>().*handle).Get() : nullptr;
}

inline Transform& GetTransform(GameEntity entity) { return entity.Get<TransformComponent>().transform->transform; }
constexpr Vector3 Flattened(Vector3 vector) { return {vector.x, 0, vector.z}; }
constexpr float SqrDistance(Vector3 a, Vector3 b) { return Dot(a - b, a - b); }
// Equal but for the rounding of floats.
bool Approximately(float a, float b);

// Returns the frame's length in seconds, shortened while the bot is slowed.
float GetBotDeltaTime(GameContext& game, GameEntity bot);
bool IsPlayingRotation(GameEntity bot);
// Whether the cheat that stops all minds is on.
bool AreBotMindsOff(SingletonContext& singleton);
// Whether a shot could pass between the chests of two characters at these points.
bool IsVisibilityOK(Vector3 botPosition, Vector3 targetPosition);

// Turns the bot towards a point for one frame, at its turn speed. With a velocity, a long turn leads the target.
void SetDesiredBotRotation(
    GameContext& game, GameEntity bot, Vector3 targetPosition, std::optional<Vector3> targetVelocity = {});
// Switches the aiming of a shooter or a puker.
void SetAimingStatus(GameEntity bot, bool isAiming);

struct BotNavMeshAreaProperties {
    float radius = 0;
    int32_t areaMask = 0, agentTypeID = 0;
};
// An unknown agent name is logged, and counts as the default one.
BotNavMeshAreaProperties GetBotNavMeshAreaProperties(const BotPrototypeRef& prototype);

} // namespace Gameplay
