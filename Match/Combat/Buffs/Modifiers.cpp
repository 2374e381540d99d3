#include "Combat/Buffs/Modifiers.h"

#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/RunData/RunDataManager.h"
#include "Diagnostics/Log.h"
#include "Records/Abilities.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"

namespace Gameplay {

namespace {

// Half an entity would stay for ever.
template<class Fill> ModifiersEntity Create(ModifiersContext& modifiers, Fill fill) {
    const ModifiersEntity entity = modifiers.CreateEntity();
    try {
        entity.Add<EntityIdComponent>(modifiers.entityIdFactory->Create());
        fill(entity);
    } catch (...) {
        entity.Destroy();
        throw;
    }
    return entity;
}

} // namespace

ModifiersEntity CreateModifierEntity(
    ModifiersContext& modifiers, Ref<ModifierRef> record, GameEntity affectedCharacter, EntityId masterBuffId) {
    return Create(modifiers, [&](ModifiersEntity modifier) {
        const EntityId masterId = affectedCharacter.Get<EntityIdComponent>().id;
        modifier.Add<ModifierComponent>(ModifierComponent{.buffId = EntityId::None,
            .modifierRef = record,
            .masterCharacterEntityId = masterId,
            .masterBuffId = masterBuffId});
        SpecifyTriggerEffect(modifier, *record);
        if (record->showTriggerProgress) modifier.Add<TriggerProgressComponent>();
    });
}

void ActivateModifiersForAbilitiesLevels(Contexts& contexts, const List<Ref<AbilityLevelRef>>& levels) {
    const GameEntity player = contexts.game.GetGroup<AllOf<ActiveCharacterComponent, CharacterComponent>>().Single();
    for (const Ref<AbilityLevelRef> level : levels)
        for (const Ref<ModifierRef> record : level->modifiers) CreateModifierEntity(contexts.modifiers, record, player);
}

void AddAbilityLevel(Contexts& contexts, Ref<AbilityLevelRef> level) {
    const GameEntity player = GetActiveCharacter(contexts.game);
    if (!level->ability->oneOff) {
        CreateEvent<AbilityLevelAddedEventComponent>(contexts.events, player.Get<EntityIdComponent>().id, level);
        RunDataManager& run = *contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData;
        if (const Ref<AbilityLevelRef> last = run.ReplaceAbilityLevel(level))
            for (const Ref<ModifierRef> record : last->modifiers) RemoveModifier(contexts.modifiers, record->id);
    }
    ActivateModifiersForAbilitiesLevels(contexts, {level});
}

void CreateWeaponModifiers(Contexts& contexts, GameEntity weapon, GameEntity owner, bool arePassive) {
    auto& active = weapon.Get<ActiveWeaponModifiersComponent>().weaponModifierEntityDatas;
    for (const auto& [record, isPassive] : weapon.Get<WeaponConfigComponent>().weaponConfig->weaponModifiers) {
        if (isPassive != arePassive) continue;
        const ModifiersEntity modifier = CreateModifierEntity(contexts.modifiers, record, owner);
        modifier.Add<MasterEntityDataComponent>(weapon.Get<EntityIdComponent>().id);
        active.Emplace(modifier.Get<EntityIdComponent>().id, isPassive);
    }
}

ModifiersEntity CreateBuffEntity(
    Contexts& contexts, const IReference& reference, ModifiersEntity modifier, EntityId ownerId) {
    auto& [isActive, buffId, record, masterId, masterBuffId] = modifier.Get<ModifierComponent>();
    const ModifiersEntity buff = Create(contexts.modifiers, [&](ModifiersEntity buff) {
        buff.Add<BuffComponent>(ownerId, true, record);
        if (modifier.Has<MasterEntityDataComponent>())
            buff.Add<MasterEntityDataComponent>(modifier.Get<MasterEntityDataComponent>());
        AddBuffEffectComponent(buff, *record, reference);
    });
    buffId = buff.Get<EntityIdComponent>().id;

    if (record->passiveHudVFXName != PassiveHUDVFXType::None) {
        const EntityId effectId = contexts.hUD.entityIdFactory->Create();
        const HUDEntity effect = contexts.hUD.CreateEntity();
        effect.Add<PassiveHUDVFXComponent>(record->passiveHudVFXName);
        effect.Add<EntityIdComponent>(effectId);
        buff.Add<PassiveHUDVFXIdComponent>(effectId);
    }
    return buff;
}

void RemoveBuffEffect(Contexts& contexts, EntityId buffId) {
    const ModifiersEntity buff = contexts.modifiers.Find<EntityIdComponent>(buffId);
    if (!buff) return;
    buff.Set<ToDeleteComponent>(true);
    if (!buff.Has<PassiveHUDVFXIdComponent>()) return;
    if (const HUDEntity effect = contexts.hUD.Find<EntityIdComponent>(buff.Get<PassiveHUDVFXIdComponent>().id))
        effect.Set<ToDeleteComponent>(true);
    buff.Remove<PassiveHUDVFXIdComponent>();
}

void RemoveModifier(ModifiersEntity modifier) { modifier.Set<DeleteRequestedComponent>(true); }

void RemoveModifier(ModifiersContext& modifiers, const EntityRefId& recordId) {
    for (const ModifiersEntity modifier : modifiers.GetGroup<AllOf<ModifierComponent>>())
        if (modifier.Get<ModifierComponent>().modifierRef->id == recordId && !modifier.Has<DeleteRequestedComponent>())
            return RemoveModifier(modifier);
}

void RemoveAllModifierForCharacter(ModifiersContext& modifiers, EntityId characterId) {
    for (const ModifiersEntity modifier : modifiers.GetGroup<AllOf<ModifierComponent>>())
        if (modifier.Get<ModifierComponent>().masterCharacterEntityId == characterId) RemoveModifier(modifier);
}

void ClearBuffedBot(ModifiersContext& modifiers, GameEntity bot) {
    const auto& buffed = bot.Get<BuffedBotComponent>();
    if (buffed.isBuffApplied)
        for (const EntityId id : buffed.activeModifiersEntityIds)
            if (const ModifiersEntity modifier = modifiers.Find<EntityIdComponent>(id)) RemoveModifier(modifier);
    bot.Remove<BuffedBotComponent>();
}

void ReportFaultyModifier(Ref<ModifierRef> record, const std::exception& error) {
    LOG_AS(ModifierRef, Error, "The modifier {0} has failed: {1}", record->id, error.what());
}

} // namespace Gameplay
