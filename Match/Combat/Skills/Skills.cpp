#include "Combat/Skills/Skills.h"

#include "Core/Components/Skills.h"
#include "Core/PlayTime.h"
#include "Records/Skills.h"

namespace Gameplay {

GameEntity FindSkill(GameContext& game, Ref<SkillRef> record) {
    for (const GameEntity skill : game.GetGroup<AllOf<SkillComponent, ChargerComponent>>())
        if (skill.Get<SkillComponent>().skillRef == record) return skill;
    return nullptr;
}

bool IsSkillAvailable(GameContext& game, Ref<SkillRef> record, bool isForced) {
    if (IsHeroDown(game)) return false;
    const bool isAnyExclusive = game.GetGroup<AllOf<SkillComponent>>().Any(
        [](GameEntity skill) { return skill.Get<SkillComponent>().isExclusiveActivation; });
    if (record->exclusiveActivation && isAnyExclusive) return false;
    const GameEntity skill = FindSkill(game, record);
    return !skill || (!skill.Has<SkillUnavailableComponent>() && !skill.Get<SkillComponent>().isHandling &&
                         (isForced || skill.Get<ChargerComponent>().currentCharges > 0));
}

bool UseCharge(GameContext& game, Ref<SkillRef> record, bool isForced) {
    const GameEntity skill = FindSkill(game, record);
    if (!skill) return false;
    if (!isForced) skill.Get<ChargerComponent>().currentCharges--;
    skill.Get<SkillComponent>().isHandling = true;
    skill.Get<SkillComponent>().isExclusiveActivation = record->exclusiveActivation;
    return true;
}

GameEntity CreateSkillEntity(GameContext& game, Ref<SkillRef> record, EntityId characterId) {
    const GameEntity skill = game.CreateEntity();
    skill.Add<SkillComponent>(record, false, characterId, false);
    skill.Add<ChargerComponent>(record->maxCharges, record->maxCharges, record->chargeDuration, 0.f);
    constexpr float never = std::numeric_limits<float>::infinity(); // or what follows a skill would start with the room
    skill.Add<SkillProgressionComponent>(record, record->activityDuration, never);
    return skill;
}

} // namespace Gameplay
