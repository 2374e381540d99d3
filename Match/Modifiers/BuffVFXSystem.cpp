#include "Core/Characters.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Player.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IFirstPersonView.h"
#include "Records/Modifiers.h"
#include "Records/Presentation.h"

namespace Gameplay::ECS::Systems {

namespace {

// The player's hands and weapon wear the material of the latest buff that has one.
class BuffVFXSystem final : public ReactiveSystem<ModifiersContext> {
public:
    explicit BuffVFXSystem(Contexts& contexts)
        : ReactiveSystem({contexts.modifiers.GetGroup<AllOf<BuffComponent>>().AddedOrRemoved()}), _game(contexts.game) {
    }

private:
    bool Filter(ModifiersEntity) override { return true; } // also those that have gone

    void React(const std::vector<ModifiersEntity>& buffs) override {
        const String before = Latest();
        std::erase_if(_shown, [](const Shown& shown) { return !shown.buff; });
        for (const ModifiersEntity buff : buffs)
            if (buff.Has<BuffComponent>())
                if (const auto material = buff.Get<BuffComponent>().modifierRef->playerVFXMaterialRef)
                    _shown.push_back({buff, material->materialName});
        const GameEntity player = GetActiveCharacter(_game);
        if (Latest() != before && player.Has<FirstPersonViewComponent>())
            player.Get<FirstPersonViewComponent>().firstPersonView->SetVfxMaterial(Latest(), false);
    }

    String Latest() const { return _shown.empty() ? String() : _shown.back().material; }

    struct Shown {
        ModifiersEntity buff;
        String material;
    };

    GameContext& _game;
    std::vector<Shown> _shown;
};
const MatchSystem<BuffVFXSystem> buffVFXSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
