#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Events/RoomEvents.h"

// Buffs that give abilities.
namespace Gameplay::ECS::Systems {

namespace {

struct AddAbilitiesInstantBuffSystem final : BuffSystem<AddAbilitiesInstantBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity, const AddAbilitiesInstantBuffComponent& buff) override {
        for (const Ref<AbilityLevelRef> level : buff.abilityLevelRefs) AddAbilityLevel(_contexts, level);
    }
};
const MatchSystem<AddAbilitiesInstantBuffSystem> addAbilitiesInstantBuffSystem;

struct ShowAbilityDialogBuffSystem final : BuffSystem<ShowAbilityDialogBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity, const ShowAbilityDialogBuffComponent& buff) override {
        if (buff.number > 1) throw NotSupportedException("Cannot add more than ability at a time");
        CreateShowSelectAbilityDialogEventEntity(_contexts.events);
    }
};
const MatchSystem<ShowAbilityDialogBuffSystem> showAbilityDialogBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
