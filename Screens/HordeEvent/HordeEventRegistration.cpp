#include "DI/BindDelegate.h"
#include "Records/GameConfig.h"
#include "Screens/HordeEvent/HordeEventService.h"
#include "Screens/HordeEvent/HordeEventSingleButtonViewModel.h"
#include "Screens/HordeEvent/HordeEventStartPopup.h"
#include "Screens/HordeEvent/HordeEventWindowViewModel.h"
#include "Screens/LiveEvents/FirstOf.h"
#include "Screens/Store/StoreViewModelProvider.h"
#include "Shell/Common/TextFormatUtils.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::Features::HordeEvent::Presentation {

static Ref<HordeEventWindowConfigRef> GetHordeWindowConfig(Jub::DI::IScope& scope) {
    return scope.Resolve<PlayRules>()->configRef.hordeEventWindowConfig;
}

// Opens the window of the first active event, if there is one. It takes the place of an open one.
static Async<> ShowHordeWindow(OwnScope scope, HordeEventWindowTab tab) {
    const auto model = scope->Resolve<HordeEventModel>();
    const std::optional<HordeEventId> id = FirstOf(model->rules.GetActiveEvents());
    if (!id) co_return;
    const auto gate = (*scope->Resolve<DlcGateViewModelFactory>())(model->rules.GetEventRef(*id)->dlcGate);
    if (co_await gate->PrepareGateAsync() != DLC::DclGateStatus::Ready) co_return;
    if (!model->rules.GetActiveEvents().Contains(*id)) co_return;
    const auto root = scope->Resolve<Ibo::UI::Root::IRootViewModel>();
    for (int32_t i = 0; i < root->GetDialogsCount(); i++)
        if (const auto open = root->GetDialogAt(i); &open->type == &TypeOf<HordeEventWindowViewModel>())
            root->CloseDialog(*open);
    std::shared_ptr<HordeEventWindowViewModel> window(Jub::DI::Construct<HordeEventWindowViewModel>(*scope, *id, tab));
    co_await ShowOnce(root, std::move(window), true, {});
}

static Async<> ShowHordeEnergyStore(OwnScope scope, Ref<InventoryRef> energy, const CancellationToken&) {
    const Ref<HordeEventWindowConfigRef> config = GetHordeWindowConfig(*scope);
    return scope->Resolve<Kvd::Store::View::StoreViewModelProvider>()->ShowEnergyStore(
        energy, config->energyStoreCategory, config->energyStoreTitleLid);
}

static Async<> ShowHordeLastCall(OwnScope scope, HordeEventId id, CancellationToken token) {
    const HordeEventRules& rules = scope->Resolve<HordeEventModel>()->rules;
    Map<String, String> parameters;
    parameters.Add("timeLeft",
        TextFormatUtils::FormatTimeLeftLong(rules.GetTimeToLastCallFinish(id), *scope->Resolve<ILocalization>()));
    co_await (*scope->Resolve<ShowGenericWindow>())(
        rules.GetEventRef(id)->lastCallWindowRef, Ibo::UI::DialogsStack::dialogs, parameters, token);
}

// Shows a report under one of the event's captions.
template<LocalizedStringId HordeEventRef::* Caption>
static Async<> ShowHordeReport(OwnScope scope, Ref<HordeEventRef> event, const InventoryGiveReport& report) {
    const auto wait = [](auto window) -> Async<> { co_await window; };
    return wait((*scope->Resolve<ShowGenericReward>())((*event).*Caption, report));
}

static void AddHordeEventFeature(Jub::DI::IScopeConfiguration& scope) {
    BindFactories<HordeEventViewModelFactory, HordeEventDifficultyViewModelFactory, HordeEventMilestoneViewModelFactory,
        HordeEventRewardViewModelFactory, HordeEventBadgesViewModelFactory, HordeEventSingleButtonViewModelFactory,
        LeaderboardViewModelFactory, LeaderboardEntryViewModelFactory, LeaderboardRewardViewModelFactory>(scope);
    scope.Share<Ref<HordeEventWindowConfigRef>>(GetHordeWindowConfig);
    scope.Register<IHordeEventPointsCalculator>([](Jub::DI::IScope& scope) {
        const auto rules = scope.Resolve<PlayRules>();
        return std::shared_ptr<IHordeEventPointsCalculator>(rules, &rules->Get<HordeEventRules>());
    });
    scope.Bind<HordeEventUIModel>();
    BindFunction<ShowHordeEventWindow>(scope, ShowHordeWindow);
    BindFunction<Ibo::UI::Meta::ShowHordeEventEnergyStore>(scope, ShowHordeEnergyStore);
    BindFunction<ShowHordeEventLastCall>(scope, ShowHordeLastCall);
    BindFunction<ShowHordeEventPointsExchangeResult>(scope, ShowHordeReport<&HordeEventRef::currencyExchangeDialogLid>);
    BindFunction<ShowHordeEventRewardClaimed>(scope, ShowHordeReport<&HordeEventRef::rewardsDialogLid>);
    BindWindow<ShowHordeEventStartPopup, HordeEventStartPopup>(scope, Ibo::UI::Root::Background::Blurred);
    BindMetaService<HordeEventService>(scope);
}

static const MetaScopeEntry hordeEventRegistration(AddHordeEventFeature);
static const ShowsOnLanding<LandingHordeEventViewModel> hordeEventButton(LandingPlace::Modes, 5);
static const PageBadge hordeEventBadge(
    MainPages::Home, [](Jub::DI::IScope& scope) { return scope.Resolve<HordeEventUIModel>()->isBadgeActive(); });

} // namespace Kvd::Features::HordeEvent::Presentation
