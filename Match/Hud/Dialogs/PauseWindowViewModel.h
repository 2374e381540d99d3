#pragma once
#include "Core/Contexts.h"
#include "Hud/Dialogs/AbilityLevelViewModel.h"
#include "Records/GameplayConfig.h"
#include "Screens/Challenge/MutatorRefViewModel.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Tasks/Async.h"

namespace Gameplay {

struct PauseWindowCaption {
    // Returns a title and the room's number, as in "3/8"; both are empty for a room that doesn't count.
    std::pair<String, String> GetTitleAndDescription(Contexts& contexts) const;

    const ILocalization& localization;
};

// Shows where the player is and what he has. GameplayWindowProvider holds the pause while it is open.
class PauseWindowViewModel final : public Kvd::Ibo::UI::RootDialog<> {
public:
    PauseWindowViewModel(Contexts& contexts, LocalizedStringId hint);

    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool haveAbilities() const { return abilities->Count() > 0; }
    bool haveMutators() const { return mutators->Count() > 0; }
    bool isCampaign() const { return _type == GameplayType::Campaign; }
    bool isChallenge() const { return _type == GameplayType::Challenge; }
    bool isHordeEvent() const { return _type == GameplayType::HordeEvent; }
    bool isTrials() const { return _type == GameplayType::Trials; }
    bool isChallengeOrHordeEvent() const { return isChallenge() || isHordeEvent(); }
    // Says how the game is played with the device in use.
    LocalizedStringId controlsLid() const;
    void ShowSettings();
    void Leave() { ConfirmLeave().Detach(); }

    TaskScope& GetTaskScope() const { return _tasks; }

    String title = "", description = "";
    LocalizedStringId hintLid;
    bool showLeave = true;
    bool hasSettings = false; // a run without the meta game has no settings window
    CollectionOf<AbilityLevelViewModel> abilities;
    CollectionOf<MutatorRefViewModel> mutators;
    std::shared_ptr<VisualDamageTagRefViewModel> visualDamageTagRef; // the region's element, or none

private:
    Async<> ConfirmLeave();

    Contexts& _contexts;
    const GameplayType _type;
    bool _isConfirming = false;
    mutable TaskScope _tasks;
};
DESCRIBED(PauseWindowViewModel)

} // namespace Gameplay
