#pragma once
#include "App/GameTest.h"
#include "MetaCheats/CheatsModel.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Store/IStoreModel.h"
#include "Ui/Label.h"

// A new player on the Home page, who has 50 amber.
struct StoreTest : GameTest {
    void SetUp() override {
        Start();
        CloseWindows();
    }

    template<class T> std::shared_ptr<T> Get() { return game->GetMetaScope()->Resolve<T>(); }
    template<class T> T& Rules() { return Get<PlayRules>()->Get<T>(); }
    template<class T> Ref<T> Record(const char* id) {
        for (const Ref<T> record : Get<PlayRules>()->reference->GetAll<T>())
            if (record->id.id == id) return record;
        throw InvalidOperationException(id);
    }
    StoreProductId Product(const char* id) {
        return Get<IStoreModel>()->GetStoreProductIdByRef(Record<StoreProductRef>(id)).value();
    }
    CanBuyErrorCode CanBuy(const char* id) { return Get<IStoreModel>()->CanBuy(Product(id)); }
    int64_t Count(const char* currency) { return Rules<CurrencyRules>().GetQuantity(Record<CurrencyRef>(currency)); }
    void Give(const char* item, int64_t count) {
        Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_GiveItem(Record<InventoryRef>(item), count);
    }
    void CompleteRegion() {
        Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_CompleteRegion();
        Wait();
        CloseWindows();
    }

    // It waits for the third region and the third day.
    void OpenTheChain() {
        for (int i = 0; i < 3; i++) CompleteRegion();
        Skip(2 * TimeSpan::Day);
        CloseWindows();
    }

    void Wait(double seconds = 1) {
        for (int i = 0; i < seconds * 10; i++) RunFrame();
    }
    // Moves the clock without playing the time in between.
    void Skip(TimeSpan span) {
        const auto time = game->GetRootScope().Resolve<Meta::TimeManager>();
        time->SetTrustDeviceTime(true);
        time->SetTimeOffset(_skipped = _skipped + span);
        Wait(2);
    }
    Async<bool> Buy(const char* id) {
        const Async<bool> purchase = Get<IStoreModel>()->BuyAsync(Product(id));
        Wait();
        return purchase;
    }
    void Press(std::string_view button) {
        ClickOn(button);
        Wait();
    }
    // Clicks on a text, and plays no frame more than that takes.
    void Tap(const char* text) {
        for (const Label* label : application.FindComponents<Label>()) {
            if (!label->Object().IsActive() || label->text() != text) continue;
            const auto corners = label->Object().GetComponent<RectTransform>()->WorldCorners();
            return Click(Vector2((corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2));
        }
        FAIL() << "Nothing says " << text << " in " << Shown().View();
    }
    void Answer(const char* text) {
        Tap(text);
        Wait();
    }
    void Locate(StoreProductId product) {
        Get<INavigationInteractor>()->NavigateTo({.page = MainPages::Store, .storeProductId = product});
        Wait(2);
    }
    bool Shows(const char* dialog) { return Shown().Contains(dialog); }
    bool Says(const char* text) {
        return std::ranges::any_of(application.FindComponents<Label>(),
            [&](const Label* label) { return label->Object().IsActive() && label->text().Contains(text); });
    }
    bool IsHome() { return Shown() == "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel"; }
    void CloseWindows() {
        for (int i = 0; i < 20 && !IsHome(); i++) {
            PressBack();
            Wait(0.3); // or the next one opens
        }
        ASSERT_TRUE(IsHome()) << Shown().View();
    }

private:
    TimeSpan _skipped;
};
