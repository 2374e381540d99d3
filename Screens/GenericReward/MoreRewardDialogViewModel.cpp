#include "Rules/MetaScopeEntry.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::GenericReward::Presentation {

// Lists rewards for which a card has no room.
class MoreRewardDialogViewModel final : public Ibo::UI::RootDialog<> {
public:
    MoreRewardDialogViewModel(const InventoryRewards& items, Ibo::UI::DialogsStack stack,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem)
        : rewards(makeItem->CreateAll(items.GetItems())), _stack(stack) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return _stack; }

    const List<std::shared_ptr<InventoryItemCountPairViewModel>> rewards;

private:
    const Ibo::UI::DialogsStack _stack;
};
DESCRIBED(MoreRewardDialogViewModel)
DESCRIBE(
    MoreRewardDialogViewModel, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(rewards) IMMUTABLE(rewards))

static const MetaScopeEntry moreRewardRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowMoreReward, MoreRewardDialogViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

} // namespace Kvd::Features::GenericReward::Presentation
