#include "Combat/Skills/Skills.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/IGameplayWindowProvider.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Hero/Controls/Controls.h"
#include "Records/Skills.h"

// Turns the presses of the match's buttons into events.
namespace Gameplay::ECS::Systems {

namespace {

// The weapon buttons, the pause button, and presses of the interaction key that nothing takes.
class UpdateHUDInputsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!Controls::AreThere(_contexts)) return;
        if (Controls::TakePress(Controls::Pause)) {
            const auto& services = _contexts.singleton.services();
            CreatePlaySfx(_contexts.sfx, services.gameplayCommonRef->defaultButtonClickSfxID.id);
            services.windowProvider->ShowPauseWindow(_contexts.singleton.options().gameplayType);
        }
        ForgetOldInteraction();
        const GameEntity player = GetActiveCharacter(_contexts.game);
        for (size_t i = 0; i < Controls::Weapons.size(); i++) {
            const auto slot = static_cast<WeaponSlot>(i);
            if (Controls::TakePress(Controls::Weapons[i]) && player.Has<WeaponSlotsComponent>() &&
                player.Get<WeaponSlotsComponent>().currentSlot != slot)
                CreateEvent<SwitchWeaponSlotEventComponent>(_contexts.events, player.Get<EntityIdComponent>().id, slot);
        }
    }

private:
    // In a fight each shot hides what is offered for half a second, so a press waits for it. Later it would take
    // something else.
    void ForgetOldInteraction() {
        constexpr float longestWait = 1;
        const float now = _contexts.game.Get<TimeComponent>().time;
        if (!Controls::IsPressed(Controls::Interact))
            _interactsSince.reset();
        else if (!_interactsSince)
            _interactsSince = now;
        else if (now - *_interactsSince > longestWait)
            Controls::TakePress(Controls::Interact);
    }

    std::optional<float> _interactsSince;
};
const MatchSystem<UpdateHUDInputsSystem> updateHUDInputsSystem;

// A press while the skill is not available is dropped, and so is one that may still be meant for a cutscene.
class HandleSkillButtonsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!Controls::AreThere(_contexts)) return;
        const List<Ref<SkillRef>>& skills = _contexts.singleton.options().skills;
        for (int32_t i = 0; i < std::ssize(Controls::Skills); i++)
            if (Controls::TakePress(Controls::Skills[i]) && i < skills.Count() &&
                !_contexts.singleton.services().windowProvider->HasCutscene())
                TryStart(skills[i]);
    }

private:
    void TryStart(Ref<SkillRef> record) const {
        GameContext& game = _contexts.game;
        const GameEntity player = GetActiveCharacter(game);
        if (player && IsSkillAvailable(game, record, false) && UseCharge(game, record, false))
            CreateEvent<StartSkillEventComponent>(_contexts.events, player.Get<EntityIdComponent>().id, record);
    }
};
const MatchSystem<HandleSkillButtonsSystem> handleSkillButtonsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
