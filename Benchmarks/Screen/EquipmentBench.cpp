#include "Benchmarks/Support/BenchGame.h"
#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Equipment/EquipmentModel.h"
#include "Regions/RegionsRules.h"
#include "Server/OfflineServer/OfflineSaveStorage.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Ui/Button.h"

namespace {

// A player who owns 500 items of all kinds and rarities.
struct Wardrobe : Bench::BenchGame {
    Wardrobe() : BenchGame(true) {
        Start();
        PlayRules& rules = *Get<PlayRules>();
        const Ref<RegionRef> region = rules.Get<RegionsRules>().GetCurrentCampaignRegionRef();
        rules.Get<RegionsRules>().RecordProgress(region, region->rooms.Count(), GameResultStatus::Win);
        const auto& kinds = rules.reference->GetAll<EquipmentInventoryRef>();
        for (int32_t i = 0; i < 500; i++) {
            InventoryRewards item;
            item._items.Add(kinds[i % kinds.Count()], 1);
            rules.inventory.Give(item);
        }
        Get<Kvd::ServerProtocol::Offline::OfflineSaveStorage>()->Save(rules.gameState);
        CreateGame();
        Start();
        // The first win brings introductions and offers, which would hide the page.
        noOffers = Get<MetaNavigator>()->SetSubscriptionPopupShown();
        for (int32_t i = 0; i < 10; i++) {
            const auto root = Get<Kvd::Ibo::UI::Root::RootViewModel>();
            root->CloseAllDialogs();
            Rest();
        }
    }

    void Start() {
        game->GetRootScope().Resolve<TutorialSwitches>()->skipsTutorial = true;
        game->Start().Detach();
        while (!game->GetMetaScope()) RunFrame();
        Rest();
    }
    void Rest() {
        for (int32_t i = 0; i < 60; i++) RunFrame();
    }
    template<class T> std::shared_ptr<T> Get() { return game->GetMetaScope()->Resolve<T>(); }

    // Returns the milliseconds of the action and of the longest frame that follows it.
    double Time(const std::function<void()>& action) {
        const auto start = Clock::now();
        action();
        const double own = GetMillisecondsSince(start);
        double longest = 0;
        for (int32_t i = 0; i < 30; i++) longest = std::max(longest, RunFrame());
        return own + longest;
    }

    void PressSort() {
        for (Button* button : application->FindComponents<Button>())
            if (button->Object().name == "Sort") return button->clicked.OnNext();
        throw Exception("The equipment page is not open.");
    }
    std::pair<EquipmentId, List<EquipmentId>> FindFusion() {
        const EquipmentRules& rules = Get<EquipmentModel>()->rules;
        for (const EquipmentId id : rules.GetAll())
            if (List<EquipmentId> components; rules.TryGetFusionComponentsFor(id, components))
                return {id, std::move(components)};
        throw Exception("Nothing can be fused.");
    }

    Disposable noOffers;
};

} // namespace

// Each figure is the best of many tries, where whatever else the machine does counts least.
BENCH(screen, Equipment) {
    Wardrobe game;
    const auto navigation = game.Get<INavigationInteractor>();
    double opening = 1e9, sorting = 1e9, fusing = 1e9;
    Bench::MemoryWalk walk;
    for (int32_t i = 0; i < 16; i++) {
        walk.Measure();
        navigation->NavigateTo(MainPages::Heroes);
        game.Rest();
        opening = std::min(opening, game.Time([&] { navigation->NavigateTo(MainPages::Equipment); }));
        sorting = std::min(sorting, game.Time([&] { game.PressSort(); }));
        auto fusion = game.FindFusion();
        fusing = std::min(fusing,
            game.Time([&] { game.Get<EquipmentModel>()->CommitFusion(fusion.first, std::move(fusion.second)); }));
    }
    Bench::Count("Open the equipment page with 500 items", walk.JudgeShortest(opening), 6.5);
    Bench::Count("Sort them", walk.JudgeShortest(sorting), 5.5);
    Bench::Count("Follow a fusion", walk.JudgeShortest(fusing), 4.2);
}
