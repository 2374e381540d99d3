#include "Combat/Characters/StunAndSlowdown.h"

#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"

namespace Gameplay {

namespace {

bool IsBotAlive(GameEntity character) {
    return character && !character.Has<DeadComponent>() && !character.Has<ActiveCharacterComponent>();
}

// Starts a timer in place of the one before.
template<class State> EntityId Restart(GameContext& game, GameEntity character, float seconds, EntityId sourceId) {
    if (character.Has<State>())
        if (const GameEntity last = game.Find<EntityIdComponent>(character.Get<State>().timerEntityId))
            last.Set<ToDeleteComponent>(true);
    const GameEntity timer = game.CreateEntity();
    timer.Add<TimerComponent>(seconds, sourceId);
    return timer.Add<EntityIdComponent>(game.entityIdFactory->Create()).id;
}

} // namespace

bool TryStunCharacter(Contexts& contexts, GameEntity character, float duration, Ref<ElementalEffectVisualRef> visual) {
    if (!IsBotAlive(character) || character.Has<StunResistantComponent>()) return false;
    if (character.Has<StunOrSlowdownDelayRequiredComponent>()) {
        character.Replace<StunDelayComponent>(duration, visual);
        return true;
    }
    const EntityId id = character.Get<EntityIdComponent>().id;
    duration *= 1 - CharacterBuffs<StunResistanceChangeBuffComponent>(contexts).Sum(
                        id, &StunResistanceChangeBuffComponent::durationDecreaseCoef);
    if (duration > 0)
        character.Replace<StunnedComponent>(Restart<StunnedComponent>(contexts.game, character, duration, id), visual);
    return true;
}

void TryStunBots(Contexts& contexts, Vector3 position, float radius, float duration) {
    for (const GameEntity bot :
        contexts.game.GetGroup<AllOf<BotComponent, TransformComponent>, NoneOf<DeadComponent>>())
        if (Distance(GetPosition(bot), position) <= radius) TryStunCharacter(contexts, bot, duration);
}

bool TrySlowdownCharacter(Contexts& contexts, GameEntity character, float duration, float slowdownCoef,
    Ref<ElementalEffectVisualRef> visual) {
    if (!IsBotAlive(character)) return false;
    if (character.Has<StunOrSlowdownDelayRequiredComponent>()) {
        character.Replace<SlowdownDelayComponent>(duration, slowdownCoef, visual);
        return true;
    }
    bool isResistant = false;
    CharacterBuffs<SlowdownResistanceBuffComponent>(contexts).ForEach(
        character.Get<EntityIdComponent>().id, [&](ModifiersEntity) { isResistant = true; });
    const bool isStronger =
        !character.Has<SlowdownComponent>() || slowdownCoef < character.Get<SlowdownComponent>().slowdownCoef;
    if (!isResistant && isStronger)
        character.Replace<SlowdownComponent>(
            slowdownCoef, Restart<SlowdownComponent>(contexts.game, character, duration, {}), visual);
    return true;
}

} // namespace Gameplay
