#include "Combat/Damage/DamageEventLog.h"

#include "Core/Components/Bots.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Records/Bots.h"
#include "Records/Damage.h"

namespace Kvd::DamageLogRecorder {

namespace {

EntityRefId BotIdOf(GameContext& game, EntityId characterId) {
    const GameEntity character = game.Find<EntityIdComponent>(characterId);
    return character.Has<BotComponent>() ? character.Get<BotComponent>().config->botAssemblyRef->id : EntityRefId();
}

std::optional<float> CriticalCoefOf(EventsEntity event) {
    if (event.Has<WeaponShotDamageDataComponent>())
        return event.Get<WeaponShotDamageDataComponent>().weaponShotData->critDamageCoef;
    if (event.Has<KatanaDamageDataComponent>()) return event.Get<KatanaDamageDataComponent>().damageData.critCoef;
    if (!event.Has<ProjectileDamageDataComponent>()) return std::nullopt;
    const auto& projectile = event.Get<ProjectileDamageDataComponent>();
    return projectile.projectileData->critDamageCoef + projectile.characterBodyPartData.criticalBonusCoef;
}

} // namespace

void DamageEventLog::AddDamageEvent(GameContext& game, EventsEntity event) {
    const auto& damage = event.Get<DamageEventComponent>();
    const auto& result = event.Get<AppliedDamageComponent>().damageResult;
    const EntityId invokerId = damage.invokerData.entityId;
    DamageEventData data{
        .targetId = damage.targetId,
        .targetBotId = BotIdOf(game, damage.targetId),
        .invokerId = invokerId,
        .invokerBotId = BotIdOf(game, invokerId),
        .initialDamage = result.baseDamage,
        .modifiedDamage = result.damage,
        .source = damage.damageSourceRef ? damage.damageSourceRef->id
                  : damage.damageRef     ? damage.damageRef->id
                                         : EntityRefId(),
        .modifiersStartIndex = modifiers.Count(),
        .time = game.Get<TimeComponent>().time,
    };
    if (result.isCritical) {
        const std::optional<float> coef = CriticalCoefOf(event);
        modifiers.Emplace("Critical", coef.value_or(1));
        if (coef > 0.f) data.initialDamage /= *coef;
    }
    if (event.Has<ModifyDamageEventComponent>()) {
        const auto& change = event.Get<ModifyDamageEventComponent>();
        const auto add = [&](const char* id, float value) {
            if (value != 0) modifiers.Emplace(id, value);
        };
        add("Decrease", change.damageDecrease_damageDecrease);
        add("Increase", change.damageIncrease_damageIncrease);
        add("IncreaseCoef", change.damageIncrease_damageIncreaseCoef);
        add("DecreaseCoef", change.damageDecrease_damageDecreaseCoef);
    }
    data.modifiersCount = modifiers.Count() - data.modifiersStartIndex;
    events.Add(std::move(data));
}

} // namespace Kvd::DamageLogRecorder
