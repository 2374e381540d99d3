#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Player.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IFirstPersonView.h"

namespace Gameplay::ECS::Systems {

namespace {

// The player's weapon wears the material that was asked for last, until its cause takes it back.
class MaterialReplacementsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _added) {
            const auto& [invokerId, characterId, material, isRegular] =
                event.Get<AddMaterialReplacementEventComponent>();
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(characterId);
            if (!character.Has<MaterialReplacementsComponent>()) continue;
            Replacements(character, isRegular).Emplace(invokerId, material);
            Show(character, isRegular);
        }
        for (const EventsEntity event : _removed) {
            const auto& [invokerId, characterId, isRegular] = event.Get<RemoveMaterialReplacementEventComponent>();
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(characterId);
            if (!character.Has<MaterialReplacementsComponent>()) continue;
            auto& worn = Replacements(character, isRegular);
            const auto found = std::ranges::find(worn, invokerId, &MaterialReplacement::invokerEntityId);
            if (found == worn.end()) continue;
            const bool isShown = found + 1 == worn.end();
            worn.RemoveAt(found - worn.begin());
            if (isShown) Show(character, isRegular);
        }
    }

private:
    static List<MaterialReplacement>& Replacements(GameEntity character, bool isRegular) {
        auto& all = character.Get<MaterialReplacementsComponent>();
        return isRegular ? all.regularReplacements : all.replacements;
    }
    static void Show(GameEntity character, bool isRegular) {
        if (!character.Has<FirstPersonViewComponent>()) return;
        const auto& worn = Replacements(character, isRegular);
        character.Get<FirstPersonViewComponent>().firstPersonView->SetVfxMaterial(
            worn.IsEmpty() ? String(nullptr) : worn[worn.Count() - 1].materialName, isRegular);
    }

    const EventsGroup _added =
        _contexts.events.GetGroup<AllOf<AddMaterialReplacementEventComponent>, NoneOf<InactiveComponent>>();
    const EventsGroup _removed =
        _contexts.events.GetGroup<AllOf<RemoveMaterialReplacementEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<MaterialReplacementsSystem> materialReplacementsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
