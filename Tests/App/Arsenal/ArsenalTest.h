#pragma once
#include "App/CampaignTest.h"
#include "Equipment/EquipmentRules.h"
#include "Regions/RegionsRules.h"
#include "Server/OfflineServer/OfflineSaveStorage.h"
#include "Shell/Navigation/NavigationInteractor.h"

// The screens that make the hero stronger. The server checks each command's result against its own.
struct ArsenalTest : CampaignTest {
    // Starts anew as a player who has won the first region and was given these items.
    void StartWith(std::initializer_list<std::pair<const char*, int32_t>> items) {
        const auto rules = Get<PlayRules>();
        const Ref<RegionRef> region = rules->Get<RegionsRules>().GetCurrentCampaignRegionRef();
        rules->Get<RegionsRules>().RecordProgress(region, region->rooms.Count(), GameResultStatus::Win);
        InventoryRewards rewards;
        for (const auto& [id, count] : items) rewards._items.Add(Record<InventoryRef>(id), count);
        rules->inventory.Give(rewards);
        Get<Kvd::ServerProtocol::Offline::OfflineSaveStorage>()->Save(rules->gameState);
        StartGame();
        // The battle pass's introduction ignores the back button, and leads to the pass's window.
        if (!Shown().Contains("BattlePassIntro")) return;
        Push("Go");
        PressBack();
        Play(1);
        ClosePopups();
    }

    void Open(MainPages page) {
        Get<INavigationInteractor>()->NavigateTo(page);
        Play(1);
    }
    // Presses one of the buttons of this name, counted in the order of the scene.
    void Push(std::string_view name, int32_t index = 0) {
        for (Button* button : application.FindComponents<Button>()) {
            if (button->Object().name != name || index-- > 0) continue;
            button->clicked.OnNext();
            return Play(1);
        }
        ADD_FAILURE() << "There is no " << name << " in " << Shown().View();
    }
    bool Reads(std::string_view text) {
        return std::ranges::any_of(
            application.FindComponents<Label>(), [&](const Label* label) { return label->text() == text; });
    }

    template<class T> Ref<T> Record(const char* id) { return Get<PlayRules>()->reference->Get<T>(EntityRefId{id}); }
    int64_t Amount(const char* currency) { return Rules<CurrencyRules>().GetQuantity(Record<CurrencyRef>(currency)); }
    const EquipmentRules& Equipment() { return Rules<EquipmentRules>(); }
};
