#include "Hud/Dialogs/PauseWindowViewModel.h"

#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Hud/Dialogs/StageNumber.h"
#include "Input/Input.h"
#include "Records/Campaign.h"
#include "Records/Challenges.h"
#include "Records/GameConfig.h"
#include "Records/Rooms.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Text/Format.h"

namespace Gameplay {

DESCRIBE(PauseWindowViewModel,
    INTERFACES(Kvd::Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(title, description, hintLid, showLeave, haveAbilities,
        haveMutators, hasSettings, abilities, mutators) PROPERTIES(visualDamageTagRef, controlsLid, isCampaign,
        isChallengeOrHordeEvent, isTrials) VOLATILE(controlsLid) ACTIONS(Close, ShowSettings, Leave))

std::pair<String, String> PauseWindowCaption::GetTitleAndDescription(Contexts& contexts) const {
    const GameplayCommonRef& common = *contexts.singleton.services().gameplayCommonRef;
    const RunDataManager& run = contexts.singleton.runData();
    if (contexts.singleton.options().gameplayType == GameplayType::HordeEvent)
        return {localization.GetStringSafe(LocalizedStringId(common.pauseWindowCaptionHordeEvent)), ""};
    if (run.room()->doNotCountInProgression) return {"", ""};
    const auto [stage, total] = StageNumber(run);
    return {localization.GetStringSafe(LocalizedStringId(common.pauseWindowCaptionCommon)),
        Format("{0}/{1}", stage, total)};
}

LocalizedStringId PauseWindowViewModel::controlsLid() const {
    return LocalizedStringId(Input::Get().isPlayedByTouch() ? "LID_PAUSE_TOUCH" : "LID_PAUSE_KEYS");
}

PauseWindowViewModel::PauseWindowViewModel(Contexts& contexts, LocalizedStringId hint)
    : hintLid(std::move(hint)), _contexts(contexts), _type(contexts.singleton.options().gameplayType) {
    const auto localization = contexts.singleton.services().Resolve<ILocalization>();
    const GameplayOptions& options = contexts.singleton.options();
    const RunDataManager& run = contexts.singleton.runData();
    std::tie(title, description) = PauseWindowCaption{*localization}.GetTitleAndDescription(contexts);
    hasSettings = bool(contexts.singleton.services().TryResolve<ShowSettingsWindow>());
    showLeave = options.part != GameplayState::Part::Tutorial;
    std::vector<std::shared_ptr<AbilityLevelViewModel>> levels;
    for (const Ref<AbilityLevelRef> level : run.ChosenAbilitiesLevels())
        levels.push_back(std::make_shared<AbilityLevelViewModel>(level, *localization));
    abilities = MakeFixedCollection(std::move(levels));
    std::vector<std::shared_ptr<MutatorRefViewModel>> rules;
    for (const Ref<MutatorRef> mutator : options.mutators)
        rules.push_back(std::make_shared<MutatorRefViewModel>(mutator));
    mutators = MakeFixedCollection(std::move(rules));
    const auto element = options.regionRef->GetDefaultElementalDamageTagRef();
    const auto makeTag = contexts.singleton.services().TryResolve<VisualDamageTagRefViewModelFactory>();
    if (makeTag && element && element->visualRef && HasShieldsAhead(contexts.singleton))
        visualDamageTagRef = (*makeTag)(element->visualRef);
}

void PauseWindowViewModel::ShowSettings() {
    const auto& services = _contexts.singleton.services();
    (*services.Resolve<ShowSettingsWindow>())(services.cts.Token()).Detach();
}

Async<> PauseWindowViewModel::ConfirmLeave() {
    if (std::exchange(_isConfirming, true)) co_return;
    const Disposable done([this] { _isConfirming = false; });
    const auto& services = _contexts.singleton.services();
    const GameConfigRef& config = *services.gameConfigRef;
    const auto show = services.Resolve<ShowGenericWindow>();
    const auto answer =
        co_await (*show)(config.gameplayConfirmLeaveGenericWindowRef, dialogsStack(), {}, services.cts.Token());
    if (answer != config.gameplayConfirmLeaveGenericWindowResultRef) co_return;
    RequestMatchEnd(_contexts.singleton,
        IsHordeEventWon(_contexts.singleton) ? RoomEndReasonTypes::Passed : RoomEndReasonTypes::UserExit);
    Close();
}

} // namespace Gameplay
