#include "Core/Characters.h"

#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Records/Bots.h"
#include "Records/Projectiles.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

GameEntity GetActiveCharacter(GameContext& game) {
    const GameGroup players = game.GetGroup<AllOf<ActiveCharacterComponent>>();
    return players.Count() == 1 ? players.Single() : nullptr;
}

Vector3 GetPosition(GameEntity entity) {
    if (!entity.Has<TransformComponent>()) return {};
    const SceneObject* object = entity.Get<TransformComponent>().transform.Get();
    return object ? object->transform.position() : Vector3();
}
float GetSqrDistance(GameEntity a, GameEntity b) {
    const Vector3 offset = GetPosition(a) - GetPosition(b);
    return Dot(offset, offset);
}

GameEntity GetCurrentWeapon(const GameContext& game, GameEntity character) {
    if (!character.Has<WeaponSlotsComponent>()) return nullptr;
    const auto& [currentSlot, slots] = character.Get<WeaponSlotsComponent>();
    return game.Find<EntityIdComponent>(slots.at(static_cast<size_t>(currentSlot)));
}

int32_t GetCharacterWaveId(GameEntity character) {
    return character.Has<BotSpawnDataComponent>() ? character.Get<BotSpawnDataComponent>().waveId : 0;
}

bool IsBotCategoriesFit(GameEntity character, const List<Ref<BotCategoryRef>>& categories) {
    if (categories.IsEmpty()) return true;
    if (!character.Has<BotComponent>()) return false;
    const auto& botCategories = character.Get<BotComponent>().config->botAssemblyRef->categories;
    return std::ranges::any_of(
        categories, [&](Ref<BotCategoryRef> category) { return botCategories.Contains(category); });
}

bool IsEotAppliedToCharacter(GameEntity character, const List<Ref<EffectOverTimeRef>>& effects) {
    return character.Has<EffectOverTimeComponent>() &&
           std::ranges::any_of(character.Get<EffectOverTimeComponent>().effects,
               [&](const EffectOverTime& effect) { return effects.Contains(effect.effectOverTimeRef); });
}

bool HasEffectOverTimeWithTag(GameEntity character, const String& tag) {
    return character.Has<EffectOverTimeComponent>() &&
           std::ranges::any_of(character.Get<EffectOverTimeComponent>().effects,
               [&](const EffectOverTime& effect) { return effect.effectOverTimeRef->tag == tag; });
}

void ChangeHealth(GameEntity character, float delta) { character.Get<HealthComponent>().health += delta; }

} // namespace Gameplay
