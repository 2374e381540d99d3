#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct AllAbilitiesBuffSystem final : ReactiveSystem<ModifiersContext> {
    explicit AllAbilitiesBuffSystem(Contexts& contexts)
        : AllAbilitiesBuffSystem(contexts, contexts.modifiers.GetGroup<AllOf<AllAbilitiesBuffComponent>>()) {}

    bool Filter(ModifiersEntity) override { return true; } // also when the last one has gone
    void React(const std::vector<ModifiersEntity>&) override {
        _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().abilitySelectionMode =
            _buffs.IsEmpty() ? AbilitySelectionMode::Single : AbilitySelectionMode::All;
    }

private:
    AllAbilitiesBuffSystem(Contexts& contexts, const ModifiersGroup& buffs)
        : ReactiveSystem({buffs.AddedOrRemoved()}), _contexts(contexts), _buffs(buffs) {}

    Contexts& _contexts;
    const ModifiersGroup _buffs;
};
const MatchSystem<AllAbilitiesBuffSystem> allAbilitiesBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
