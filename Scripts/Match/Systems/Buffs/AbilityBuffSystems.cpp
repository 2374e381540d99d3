/*
 * Two systems that act when a buff begins. One adds the listed ability levels directly, the other
 * only sends an event that asks for the selection dialog. Neither defines a step that takes
 * anything back.
 */
#include "Match/Components/CharacterBuffs.h"
#include "Match/Events/RoomEvents.h"
#include "Match/Modifiers/BuffSystem.h"
#include "Match/Modifiers/Modifiers.h"

// Buffs that give abilities.
namespace Gameplay::ECS::Systems {

namespace {

struct AddAbilitiesInstantBuffSystem final : BuffSystem<AddAbilitiesInstantBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity, const AddAbilitiesInstantBuffComponent& buff) override {
        // Levels are added in list order, and one that is listed twice is passed on twice.
        for (const Ref<AbilityLevelRef> level : buff.abilityLevelRefs) AddAbilityLevel(_contexts, level);
    }
};
const MatchSystem<AddAbilitiesInstantBuffSystem> addAbilities;

struct ShowAbilityDialogBuffSystem final : BuffSystem<ShowAbilityDialogBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity, const ShowAbilityDialogBuffComponent& buff) override {
        // Thrown before the event is created, so a larger number opens no dialog at all.
        if (buff.number > 1) throw NotSupportedException("Cannot add more than ability at a time");
        CreateShowSelectAbilityDialogEventEntity(_contexts.events);
    }
};
const MatchSystem<ShowAbilityDialogBuffSystem> showAbilityDialog;

} // namespace

} // namespace Gameplay::ECS::Systems
