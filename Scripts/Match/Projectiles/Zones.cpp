/*
 * Creates the game entities for damage zones and singularity points. Each gets a new id from the
 * game context's factory and a component filled with its settings. A damage zone also notes what
 * its invoker is at that moment.
 */
#include "Match/Projectiles/Zones.h"

#include "Match/Components/Bots.h"
#include "Match/Components/Characters.h"
#include "Match/Components/Entities.h"
#include "Match/Components/Projectiles.h"
#include "Match/Components/Room.h"
#include "Match/Modifiers/Radius.h"
#include "Records/Projectiles.h"

namespace Gameplay {

GameEntity CreateDamageZone(Contexts& contexts, GameEntity invoker, Ref<DamageZoneRef> record, Vector3 position) {
    const EntityId invokerId = invoker.Get<EntityIdComponent>().id;
    const GameEntity zone = contexts.game.CreateEntity();
    zone.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    auto& data = zone.Add<DamageZoneComponent>();
    data.entityCharacterId = invokerId;
    data.position = position;
    // Worked out once, from the record's radius and the invoker, and then stored in the zone.
    data.radius = GetRadius(contexts, invokerId, record->radius, RadiusOwnerType::DamageZone);
    data.duration = record->duration;
    data.period = record->period;
    data.eotRef = record->eotRef;
    data.eotPeriod = record->eotPeriod;
    data.damageZoneRef = record;
    // The zone counts as an enemy exactly when its invoker does at creation.
    zone.Set<EnemyComponent>(invoker.Has<EnemyComponent>());
    // Notes whether a boss made the zone and in which wave its invoker was spawned; the wave is 0
    // for an invoker without spawn data.
    zone.Add<SpawnedByDataComponent>(invoker.Has<BossCharacterComponent>(),
        invoker.Has<BotSpawnDataComponent>() ? invoker.Get<BotSpawnDataComponent>().waveId : 0);
    return zone;
}

GameEntity CreateSingularityPointEntity(GameContext& game, Vector3 position, float duration, float radius,
    float attractVelocity, const List<Ref<BotCategoryRef>>& categories) {
    const GameEntity point = game.CreateEntity();
    point.Add<EntityIdComponent>(game.entityIdFactory->Create());
    // The start time is stored beside the duration, and the point keeps its own copy of the
    // categories.
    point.Add<SingularityPointComponent>(
        position, duration, game.Get<TimeComponent>().time, radius, attractVelocity, categories.Clone());
    return point;
}

} // namespace Gameplay
