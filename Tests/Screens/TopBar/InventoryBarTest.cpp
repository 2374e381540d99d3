#include "Rules/MetaFeature.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Screens/TopBar/InventoryBarViewModel.h"
#include "Screens/TopBar/TopBarViewModel.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "TestGame/Crashes.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::TopBar::View {

using namespace Ibo::UI::Root;

// A window that wants currencies on the bar.
struct ShopViewModel final : Ibo::UI::RootDialog<>, IAdditionalInventoryBarItemsSource {
    explicit ShopViewModel(std::shared_ptr<IAdditionalInventoryBarItemsViewModel> items) : items(std::move(items)) {}

    DialogsStack dialogsStack() const override { return DialogsStack::windowsWithTopBar; }
    std::shared_ptr<IAdditionalInventoryBarItemsViewModel> additionalInventoryBarItems() const override {
        return items;
    }

    std::shared_ptr<IAdditionalInventoryBarItemsViewModel> items;
};
DESCRIBED(ShopViewModel)
DESCRIBE(ShopViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel))

namespace {

TEST(InventoryBarTest, ShowsWhatTheWindowBelowWants) {
    Application application;
    Kvd::Test::TestRecords records;
    const Ref gold = &records.Add<CurrencyRef>("gold"), gems = &records.Add<CurrencyRef>("gems");
    Kvd::Test::TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    const auto root = std::make_shared<RootViewModel>(
        Jub::DI::Keyed<int32_t, "DialogCloseTimeout">{1000}, std::make_shared<Kvd::Test::Crashes>());
    Jub::DI::Container container;
    MetaScopeEntry::RegisterAll(container.Scope("meta"));
    const auto scope = container.OpenScope("meta");
    scope->SetContext<MetaModel>(std::make_shared<MetaModel>(game.rules, nullptr, Subject<>()));
    scope->SetContext<IRootViewModel>(root).ExternallyOwned();
    scope->SetContext<Ref<GameConfigRef>>(&game.rules.configRef);

    const auto bar = (*scope->Resolve<TopBarViewModelFactory>())(DialogsStack::topbar)->inventoryBarViewModel;
    const auto shown = [&] {
        String names = "";
        for (const auto& item : *bar->items) names = names + item->inventoryItem->inventoryRef()->id.id + " ";
        return names;
    };
    const auto open = [&](Ref<InventoryRef> currency) {
        const auto items = std::make_shared<AdditionalInventoryBarItemsViewModel>(
            Jub::DI::Keyed<std::shared_ptr<InventoryBarRedirectAvailable>, "default">(),
            Jub::DI::Keyed<std::shared_ptr<InventoryBarRedirectDelegate>, "default">());
        items->AddWithoutRedirect(currency);
        const auto window = std::make_shared<ShopViewModel>(items);
        root->ShowDialog(window).Detach();
        return window;
    };
    EXPECT_EQ(shown(), "");
    const auto first = open(gold), second = open(gems);
    EXPECT_EQ(shown(), "gems ");
    second->items->AddWithoutRedirect(gold);
    EXPECT_EQ(shown(), "gems gold ");
    second->SetClosed();
    application.RunFrame(0.1);
    EXPECT_EQ(shown(), "gold ");
    first->SetClosed();
    application.RunFrame(0.1);
    EXPECT_EQ(shown(), "");
}

} // namespace
} // namespace Kvd::TopBar::View
