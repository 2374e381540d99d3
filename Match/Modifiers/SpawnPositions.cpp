#include "Modifiers/SpawnPositions.h"

#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"

namespace Gameplay {

std::vector<GameEntity> GetTargets(GameContext& game, ModifiersEntity buff, SpawnPositionType type) {
    std::vector<GameEntity> targets;
    const auto add = [&](EntityId id) {
        if (const GameEntity target = game.Find<EntityIdComponent>(id)) targets.push_back(target);
    };
    if (type == SpawnPositionType::Master)
        add(buff.Get<BuffComponent>().sourceEntityCharacterId);
    else
        for (const ParticipantData& participant : buff.Get<TriggerParticipantsComponent>().participants)
            add(participant.characterId);
    return targets;
}

std::optional<Vector3> TryToGetFirstSpawnPosition(GameContext& game, ModifiersEntity buff, SpawnPositionType type) {
    EntityId id = buff.Get<BuffComponent>().sourceEntityCharacterId;
    if (type != SpawnPositionType::Master) {
        const auto& participants = buff.Get<TriggerParticipantsComponent>().participants;
        if (participants.IsEmpty()) return std::nullopt;
        if (type == SpawnPositionType::PositionFromEvent) return participants[0].eventPosition;
        id = participants[0].characterId;
    }
    const GameEntity character = game.Find<EntityIdComponent>(id);
    return character ? std::optional(GetPosition(character)) : std::nullopt;
}

} // namespace Gameplay
