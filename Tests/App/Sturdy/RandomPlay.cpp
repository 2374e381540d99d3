#include "App/Sturdy/RandomPlay.h"

#include "Challenge/ChallengeRules.h"
#include "Core/Components/Characters.h"
#include "Equipment/EquipmentModel.h"
#include "GameFlow/GameFlowRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "MetaCheats/CheatsModel.h"
#include "Quality/QelQualitySettings.h"
#include "Records/Currencies.h"
#include "Regions/RegionsRules.h"
#include "Rules/Command.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Screens/Store/StoreProductLocator.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Store/StoreCatalogRules.h"
#include "Trials/TrialsRules.h"
#include "Ui/InputField.h"

using Common::QualitySettings::QelQualitySettings;
using Kvd::Features::Meta::Cheats::CheatsModel;
using Kvd::Features::Meta::Cheats::CheatsRules;

namespace {

// A command that only random play has: it takes items away, as if they had been spent.
struct PurseRules {
    explicit PurseRules(PlayRules& rules) : _rules(rules) {}

    void Spend(Ref<InventoryRef> item, int64_t count) {
        _rules.inventory.Take(InventoryItemsPrice::Create(item, count));
    }

private:
    PlayRules& _rules;
};

struct PurseModel : FeatureModel<PurseRules, "purse"> {
    using FeatureModel::FeatureModel;

    COMMAND(Spend, item, count);
};

} // namespace

void RandomPlay::MakeRich(int32_t wonRegions) {
    const auto cheats = Get<CheatsModel>();
    const auto& regions = Rules<RegionsRules>();
    for (int32_t i = 0; i < wonRegions && !regions.IsComplete(regions.GetCurrentCampaignRegionRef()); i++)
        cheats->Cheat_CompleteRegion();
    for (const Ref<InventoryRef> item : Get<IReference>()->GetAll<InventoryRef>())
        if (cheats->rules.CanGive(item) && Below(3) > 0)
            cheats->Cheat_GiveItem(item, item.As<CurrencyRef>() ? 50'000 : 3);
    // Late regions stay closed to who is weak.
    const auto equipment = Get<EquipmentModel>();
    if (equipment->rules.CanRunAutoFusion()) equipment->RunAutoFusion();
    for (const EquipmentSlotId slot : equipment->rules.GetEquipmentSlots())
        if (const std::optional<EquipmentId> better = equipment->CanReceiveUpgrade(slot)) equipment->Equip(*better);
    for (const EquipmentId id : equipment->rules.GetEquippedItems())
        if (equipment->rules.CanUpgradeLevelWhilePossible(id)) equipment->UpgradeLevelWhilePossible(id);
}

String RandomPlay::TakeAStep() {
    enum class When { Always, InRooms, InLobby };
    struct Action {
        size_t weight;
        String (RandomPlay::*take)();
        When when = When::Always;
    };
    constexpr Action actions[] = {{600, &RandomPlay::PressAControl}, {60, &RandomPlay::ClickAnywhere},
        {60, &RandomPlay::Drag}, {70, &RandomPlay::TapAKey}, {15, &RandomPlay::TypeAText}, {50, &RandomPlay::Wait},
        {8, &RandomPlay::ResizeTheWindow}, {6, &RandomPlay::LeaveTheWindow}, {6, &RandomPlay::ChangeTheQuality},
        {8, &RandomPlay::LetTimePass}, {2, &RandomPlay::StartAgain}, {6, &RandomPlay::RestartInPlace},
        {10, &RandomPlay::Stutter}, {20, &RandomPlay::UseTwoFingers}, {15, &RandomPlay::UseKeysAndMouse},
        {40, &RandomPlay::GetAhead, When::InLobby}, {25, &RandomPlay::SpendAll, When::InLobby},
        {20, &RandomPlay::LackAnItem, When::InLobby}, {40, &RandomPlay::LookAtAProduct, When::InLobby},
        {60, &RandomPlay::StartARun, When::InLobby}, {40, &RandomPlay::Fight, When::InRooms},
        {40, &RandomPlay::UseKeysAndMouse, When::InRooms}, {25, &RandomPlay::PassTheRoom, When::InRooms},
        {20, &RandomPlay::Die, When::InRooms}, {20, &RandomPlay::SpendAll, When::InRooms}};
    // A player of the tutorial has nothing but what it gives him.
    const bool possible[] = {true, IsInRoom(), skipsTutorial && IsInLobby()};
    const auto weigh = [&](const Action& action) { return possible[size_t(action.when)] ? action.weight : 0; };
    size_t total = 0;
    for (const Action& action : actions) total += weigh(action);
    size_t choice = Below(total);
    const Action* action = actions;
    for (; choice >= weigh(*action); action++) choice -= weigh(*action);
    return (this->*action->take)();
}

String RandomPlay::Place() {
    if (!IsInRoom()) return Shown();
    const Gameplay::RunDataManager& run = Room().singleton.runData();
    return Format("{0} room {1} {2}", run.regionRef->id, run.roomIndex, Shown()).Trim();
}

bool RandomPlay::IsInLobby() {
    return Shown() == "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel" && !IsInRoom();
}

bool RandomPlay::ReturnsToTheLobby() {
    constexpr int32_t MostPresses = 400, PatienceInRooms = 40;
    input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
    for (int32_t i = 0, inRoom = 0; i < MostPresses; i++) {
        if (IsInLobby()) return true;
        // A room that can't be left has to be passed.
        if (IsInRoom() && ++inRoom % PatienceInRooms == 0)
            PassTheRoom();
        else if (Below(2) == 0)
            PressAControl();
        else
            Tap(Key::Escape);
        Play(0.5);
    }
    return IsInLobby();
}

// Returns the controls that a finger can reach.
std::vector<const Selectable*> RandomPlay::FindControls() {
    std::vector<const Selectable*> controls;
    for (const Selectable* control : application.FindComponents<Selectable>()) {
        if (!control->IsInteractable()) continue;
        const Graphic* hit = ui.HitTest(CentreOf(control->Object()));
        for (const SceneObject* object = hit ? &hit->Object() : nullptr; object; object = object->Parent())
            if (object == &control->Object()) controls.push_back(control);
    }
    return controls;
}

String RandomPlay::PressAControl() {
    std::vector<const Selectable*> controls = FindControls();
    if (controls.empty()) {
        if (IsInRoom() && Shown().IsNullOrEmpty()) return Fight();
        Play(0.5); // a window may be opening
        controls = FindControls();
        if (controls.empty()) return "nothing to press";
    }
    const String screen = Shown().Replace(" TopBarWindowViewModel", "").Split(" ").Last();
    const auto nameOf = [&](const Selectable* control) {
        return screen + "/" + control->Object().Parent()->name + "/" + control->Object().name;
    };
    const Selectable* control = controls[Below(controls.size())];
    for (size_t others = Below(8); others > 0; others--)
        if (const Selectable* other = controls[Below(controls.size())];
            pressed.GetOrAdd(nameOf(other)) < pressed.GetOrAdd(nameOf(control)))
            control = other;
    const String name = nameOf(control);
    pressed.GetOrAdd(name)++;
    const Vector2 centre = CentreOf(control->Object());
    // Some click twice, or go on until nothing happens any more.
    const size_t times = Below(8) > 0 ? 1 : Below(3) > 0 ? 2 : 15;
    for (size_t i = 0; i < times; i++) Click(centre);
    return times == 1 ? "press " + name : Format("press {0} times {1}", times, name);
}

String RandomPlay::ClickAnywhere() {
    Click(AnyPoint());
    return "click";
}

String RandomPlay::Drag() {
    Press(AnyPoint());
    for (size_t i = Below(4); i > 0; i--) Move(AnyPoint());
    if (Below(4) == 0) Tap(Key::Escape);
    Release();
    return "drag";
}

String RandomPlay::TapAKey() {
    constexpr Key Keys[] = {Key::Escape, Key::Escape, Key::Escape, Key::Return, Key::Tab, Key::Space, Key::MouseRight,
        Letter('Q'), Letter('E'), Letter('R'), Letter('W'), Letter('D'), Letter('P'), Digit(1), Digit(2), Digit(3)};
    Tap(Keys[Below(std::size(Keys))]);
    return "key";
}

String RandomPlay::TypeAText() {
    static const String texts[] = {"Ada", " ", "", "\n\t", "{0} %s <b>", "\"'\\;--", "../../etc", "Ünï çödé 漢字 🎉",
        "\xE2\x80\xAE\xD7\xA9\xD7\x9C", "\x01\x7F", String(std::string(5000, 'W')), "-1", "99999999999999999999"};
    const auto fields = application.FindComponents<InputField>();
    if (!fields.empty()) Click(CentreOf(fields[Below(fields.size())]->Object()));
    input.Type(texts[Below(std::size(texts))]);
    RunFrame();
    if (Below(2) == 0) Tap(Key::Return);
    return fields.empty() ? "type" : "type into a field";
}

// Some frames take long, and others next to no time.
String RandomPlay::Stutter() {
    constexpr double Seconds[] = {0.001, 0.004, 1.0 / 144, 1.0 / 60, 0.3, 1, 5};
    for (size_t i = 1 + Below(20); i > 0; i--) {
        Workers::Finish();
        application.RunFrame(Seconds[Below(std::size(Seconds))]);
    }
    return "stutter";
}

String RandomPlay::UseTwoFingers() {
    constexpr int32_t Fingers[] = {1, 2};
    for (const int32_t finger : Fingers) input.TouchDown(finger, AnyPoint());
    for (size_t i = Below(6); i > 0; i--) {
        input.TouchMove(Fingers[Below(2)], AnyPoint());
        Step();
    }
    for (const int32_t finger : Fingers) input.TouchUp(finger);
    Step();
    return "use two fingers";
}

// Holds some keys while the mouse moves, clicks and scrolls.
String RandomPlay::UseKeysAndMouse() {
    constexpr Key Keys[] = {Letter('W'), Letter('A'), Letter('S'), Letter('D'), Key::Up, Key::Left, Key::Space,
        Key::Shift, Key::Control, Key::MouseRight, Letter('Q'), Letter('E'), Letter('R'), Letter('V'), Digit(1),
        Digit(2), Digit(3), Key::Backspace, Key::Delete, Key::End};
    for (size_t i = Below(5); i > 0; i--) input.KeyDown(Keys[Below(std::size(Keys))]);
    for (size_t i = Below(20); i > 0; i--) {
        input.MouseMove(AnyPoint());
        input.MouseMoveBy({Below(600) - 300.0f, Below(100) - 50.0f});
        if (Below(4) == 0) input.MouseScroll({0, Below(5) - 2.0f});
        if (Below(8) == 0) input.TouchDown(Input::Mouse, AnyPoint());
        if (Below(4) == 0) input.TouchUp(Input::Mouse);
        Step();
    }
    input.ReleaseAll();
    return "use keys and mouse";
}

String RandomPlay::Wait() {
    Play(2);
    return "wait";
}

String RandomPlay::ResizeTheWindow() {
    constexpr std::pair<int32_t, int32_t> Sizes[] = {
        {1280, 720}, {1280, 720}, {1920, 1080}, {800, 600}, {500, 900}, {2560, 720}, {320, 200}, {1, 1}, {0, 0}};
    const auto [width, height] = Sizes[Below(std::size(Sizes))];
    input.screen = {width, height, 160, {0, 0, float(width), float(height)}};
    for (int i = 0; i < 3; i++) Step();
    if (width < 300) input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
    return "resize";
}

String RandomPlay::LeaveTheWindow() {
    application.focused.value(false);
    application.paused.value(Below(2) == 0);
    input.ReleaseAll();
    Play(0.1 * Below(20));
    now = now + Below(600) * TimeSpan::Second;
    application.paused.value(false);
    application.focused.value(true);
    return "leave the window";
}

String RandomPlay::ChangeTheQuality() {
    const auto quality = game->GetRootScope().Resolve<QelQualitySettings>();
    const List<String> presets = quality->GetPresetNames();
    const String& preset = presets[Below(presets.Count())];
    quality->SetPreset(preset);
    RunFrame();
    return Format("change the quality to {0}", preset);
}

String RandomPlay::LetTimePass() {
    constexpr int32_t Hours[] = {-24, -1, 1, 8, 24, 24, 24, 72, 7 * 24, 30 * 24}; // clocks are also set back
    const int32_t hours = Hours[Below(std::size(Hours))];
    now = now + hours * TimeSpan::Hour;
    Play(1.5);
    return Format("{0} hours pass", hours);
}

String RandomPlay::StartAgain() {
    Start();
    noOffers.Dispose();
    return "start again";
}

String RandomPlay::RestartInPlace() {
    const auto restart = game->GetRootScope().Resolve<DoSoftRestart>();
    for (size_t times = Below(4) > 0 ? 1 : 2; times > 0; times--) {
        (*restart)();
        for (size_t frames = Below(20); frames > 0; frames--) Step();
    }
    EXPECT_TRUE(PlayUntil([&] { return game->GetMetaScope() || game->HasFailed(); })) << Shown().View();
    return "restart in place";
}

// Wins a region, or gets a few or many of one item, as after days of play.
String RandomPlay::GetAhead() {
    const auto cheats = Get<CheatsModel>();
    const auto& regions = Rules<RegionsRules>();
    if (Below(4) == 0 && !regions.IsComplete(regions.GetCurrentCampaignRegionRef())) {
        cheats->Cheat_CompleteRegion();
        return "win a region";
    }
    const Ref<InventoryRef> item = AnyItem();
    constexpr int32_t Counts[] = {1, 9, 40};
    const int32_t count = Counts[Below(std::size(Counts))];
    cheats->Cheat_GiveItem(item, count);
    if (Below(2) == 0) return Format("find {0} {1}", count, item->id);
    InventoryGiveInfo given;
    given.appliedItems = {{item, count}};
    InventoryGiveReport report;
    report.Add(std::move(given));
    (*Get<ShowGenericReward>())("LID_REWARDS", report).Detach();
    return Format("win {0} {1}", count, item->id);
}

// Tells where to get more of an item, as a screen does that has a price.
String RandomPlay::LackAnItem() {
    const Ref<InventoryRef> item = AnyItem();
    Get<IFundsRegulator>()->TryShowInsufficientFunds(InventoryItemsPrice::Create(item, 1'000'000'000));
    return Format("lack {0}", item->id);
}

// Has nothing left of some currencies, and so can't pay.
String RandomPlay::SpendAll() {
    if (!skipsTutorial) return Wait(); // the tutorial needs what it gave him
    String spent = "spend all";
    for (const Ref<CurrencyRef> currency : Get<IReference>()->GetAll<CurrencyRef>()) {
        const int64_t count = Rules<CurrencyRules>().GetQuantity(currency);
        if (count == 0 || Below(2) == 0) continue;
        Get<Meta::MetaModel>()->Get<PurseModel>().Spend(currency, count - Below(std::min<int64_t>(count, 3)));
        spent = spent + " " + currency->id;
    }
    return spent;
}

// Follows a link to something that is for sale.
String RandomPlay::LookAtAProduct() {
    const auto& categories = Get<IReference>()->GetAll<StoreCategoryRef>();
    List<StoreProductId> products;
    while (products.IsEmpty())
        products = Rules<StoreCatalogRules>().GetCategoryProducts(categories[Below(categories.Count())]);
    const StoreProductId product = products[Below(products.Count())];
    const auto scope = game->GetMetaScope();
    Kvd::Store::View::LocateProduct(OwnScope(*scope), product).Detach();
    return Format("look at {0}", Rules<StoreCatalogRules>().GetProductRef(product)->id);
}

// Pays for a run of any kind that is open, and starts it.
String RandomPlay::StartARun() {
    const auto afford = [&](const InventoryItemsPrice& price) {
        for (const auto& [item, count] : price.items) Get<CheatsModel>()->Cheat_GiveItem(item, count);
    };
    const int64_t seed = Below(1000);
    List<std::function<void()>> starts;
    const auto& regions = Rules<RegionsRules>();
    for (const Ref<CampaignActRef> act : regions.GetOrderedCampaignActs())
        for (const Ref<RegionRef> region : act->regions)
            if (regions.IsUnlocked(region) && !regions.IsBlocked(region))
                starts.Add([=, this] {
                    afford(Rules<GameFlowRules>().GetStartPrice());
                    Get<ICommonGameplayStarter>()->Start(region, seed).Detach();
                });
    const auto& challenges = Rules<ChallengeRules>();
    for (const ChallengeId id : challenges.GetActiveChallenges())
        if (challenges.GetTryCount(id) > 0)
            starts.Add([=, this] {
                afford(Rules<ChallengeRules>().GetGameplayPrice(id));
                Get<IChallengeGameplayStarter>()->Start(id, seed).Detach();
            });
    const auto& trials = Rules<TrialsRules>();
    for (const TrialsChapterId chapter : trials.GetActiveChapters())
        for (const TrialsSectorId id : trials.GetSectors(chapter))
            if (trials.CanPlaySector(id) == CanPlaySectorErrorCode::None)
                starts.Add([=, this] { Get<ITrialsGameplayStarter>()->Start(id, seed).Detach(); });
    const auto& horde = Rules<HordeEventRules>();
    for (const HordeEventId event : horde.GetActiveEvents())
        for (const HordeEventDifficultyId id : horde.GetDifficulties(event))
            if (!horde.IsInLastCallState(event))
                starts.Add([=, this] {
                    afford(Rules<HordeEventRules>().GetGameplayStartPrice(id));
                    Get<IHordeEventGameplayStarter>()->Start(id, seed).Detach();
                });
    starts[Below(starts.Count())]();
    return "start a run";
}

Ref<InventoryRef> RandomPlay::AnyItem() {
    List<Ref<InventoryRef>> items;
    for (const Ref<InventoryRef> item : Get<IReference>()->GetAll<InventoryRef>())
        if (CheatsRules::CanGive(item)) items.Add(item);
    return items[Below(items.Count())];
}

String RandomPlay::Fight() {
    Roomfall::ScriptedPlayer& player = AddScriptedPlayer();
    Play(0.5 * (1 + Below(10)));
    player.Object().DestroyNow();
    input.ReleaseAll();
    return "fight";
}

String RandomPlay::PassTheRoom() {
    Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Passed);
    return "pass the room";
}

String RandomPlay::Die() {
    if (const GameEntity hero = Hero()) hero.Get<HealthComponent>().health = 0;
    Play(1);
    return "die";
}
