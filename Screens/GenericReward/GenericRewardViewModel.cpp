#include "Screens/GenericReward/GenericRewardViewModel.h"

#include "Records/GameConfig.h"
#include "Records/Rewards.h"
#include "Rules/MetaRegistration.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Features::GenericReward::Presentation {

DESCRIBE(GenericRewardViewModel, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(caption, rewards,
                                     hasSubstitutedReward, backgroundColor, titleColor) ACTIONS(OnClaimButton)
                                     IMMUTABLE(caption, rewards, hasSubstitutedReward, backgroundColor, titleColor))

namespace {

// The report also has what was taken meanwhile.
List<std::shared_ptr<InventoryItemCountPairViewModel>> ItemsOf(
    const InventoryGiveReport& report, const InventoryItemCountPairViewModelFactory& makeItem) {
    List<std::shared_ptr<InventoryItemCountPairViewModel>> items;
    for (const auto& [record, count] : report.AccumulateItems())
        if (const auto item = record.As<InventoryRef>(); item && count > 0) items.Add(makeItem({item, count}));
    return items;
}

Ref<ColorRef> FirstColor(const List<std::shared_ptr<InventoryItemCountPairViewModel>>& rewards,
    Ref<ColorRef> (*colorOf)(Ref<EntityRef> item), Ref<ColorRef> otherwise) {
    for (const auto& reward : rewards)
        if (const Ref<ColorRef> color = colorOf(reward->inventoryItemCountPair.item)) return color;
    return otherwise;
}

Async<RewardWindowClosedResult> Show(
    std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<GenericRewardViewModel> window) {
    if (window->rewards.IsEmpty()) co_return RewardWindowClosedResult::ClaimedByUser;
    co_await root->ShowDialog(window, true);
    co_return window->result();
}

const MetaRegistration genericRewardRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope
        .Register<ShowGenericReward>([](Jub::DI::IScope& scope) {
        return ShowGenericReward(
            [scope = scope.weak_from_this()](const LocalizedStringId& caption, const InventoryGiveReport& report) {
            const auto open = Jub::DI::Lock(scope);
            return Show(open->Resolve<Ibo::UI::Root::IRootViewModel>(),
                std::shared_ptr<GenericRewardViewModel>(
                    Jub::DI::Construct<GenericRewardViewModel>(*open, caption, report)));
        });
    }).ReuseScope();
});

} // namespace

GenericRewardViewModel::GenericRewardViewModel(const LocalizedStringId& caption, const InventoryGiveReport& report,
    std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem, std::shared_ptr<MetaModel> meta)
    : caption(caption), rewards(ItemsOf(report, *makeItem)), hasSubstitutedReward(report.hasSubstitutedItems),
      backgroundColor(FirstColor(rewards, InventoryPresentationUtils::EvaluateRewardBackgroundColor,
          meta->rules.configRef.genericRewardConfigRef->defaultBackgroundColor)),
      titleColor(FirstColor(rewards, InventoryPresentationUtils::EvaluateRewardTitleColor,
          meta->rules.configRef.genericRewardConfigRef->defaultTitleColor)) {}

} // namespace Kvd::Features::GenericReward::Presentation
