#include "Text/Format.h"
#include "Text/Parse.h"
#include "Types/Set.h"
#include "Versions/Campaign.h"
#include "Versions/Steps.h"

// All tables get one form, much that lay in lists becomes rows, and the campaign has more and shorter regions.
namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

void CleanUpFor_2_2_0(Save& old) {
    RemoveIf(Rows(old["questStateTable"]),
        [](const String&, const Node& quest) { return quest["status"].Text() == "Void"; });
    RemoveIf(Rows(old["exchangeEventStateTable"]), [](const String&, const Node& event) {
        return event["isStatusClaimed"].Bool() && event["status"].Text() == "Inactive";
    });
    for (auto& [id, pending] : Rows(old["storePendingRewardStateTable"]))
        if (!pending["rewards"].IsNull()) pending["rewards"]["_items"].Members().Remove("afk_boost_equipment_0");
}

void ConvertHordeEvents(Migration& migration) {
    migration.Carry("hordeEventRepositoryData", "hordeEventStateTable");
    for (const auto& [id, event] : Rows(migration.old["hordeEventRepositoryData"])) {
        std::map<int64_t, std::array<bool, 2>> claimed;
        for (const Node& index : event["commonClaimedMilestones"].Items()) claimed[index.Integer()][0] = true;
        for (const Node& index : event["premiumClaimedMilestones"].Items()) claimed[index.Integer()][1] = true;
        if (event["eventRef"].IsNull()) continue;
        for (const auto& [index, isClaimed] : claimed) {
            Node& row = migration.now.AddRow("hordeEventMilestoneStateTable");
            row["eventId"] = Parse<int64_t>(id);
            row["milestoneRef"] = Format("id_{0}_milestone_{1}", event["eventRef"].Text(), index + 1);
            row["commonRewardClaimed"] = isClaimed[0];
            row["premiumRewardClaimed"] = isClaimed[1];
        }
    }
}

void ConvertChallengeTrackers(Migration& migration) {
    Save& now = migration.now;
    migration.Carry("challengeGameplayTrackers", "challengeTrackerStateTable");
    for (const auto& [id, old] : Rows(migration.old["challengeGameplayTrackers"]))
        for (const auto& [counts, total] :
            {std::pair("difficultyStartsCount", "timesStarted"), std::pair("difficultyWinsCount", "timesWon")})
            for (const auto& [difficulty, count] : old[counts].Members()) {
                Increase<int32_t>(Rows(now["challengeTrackerStateTable"]).Get(id)[total], count.Integer());
                Node& row = now.GetOrAddRow("challengeDifficultyTrackerStateTable", "difficultyRef", difficulty);
                Increase<int32_t>(row[total], count.Integer());
            }
}

void ConvertWeaponSkins(Migration& migration) {
    static const Set<String> Sidearms{"skin_gold_desert_eagle", "skin_mauser", "skin_shuriken", "skin_twin_revolvers"};
    static const Set<String> WithPerk{"skin_ak_cold", "skin_ak_fire", "skin_ak_lightning", "skin_xm117_cold",
        "skin_xm117_fire", "skin_xm117_lightning", "skin_mac10_cold", "skin_mac10_fire", "skin_mac10_lightning",
        "skin_mateba_cold", "skin_mateba_fire", "skin_mateba_lightning", "skin_rocket_launcher_cold",
        "skin_rocket_launcher_fire", "skin_rocket_launcher_lightning", "skin_minigun_cold", "skin_minigun_fire",
        "skin_minigun_lightning"};
    migration.Carry("weaponsRepositoryData", "weaponSkinStateTable");
    for (auto& [id, skin] : Rows(migration.now["weaponSkinStateTable"])) {
        if (!skin["isUnlocked"].Bool() || skin["weaponSkinRef"].IsNull()) continue;
        const String& name = skin["weaponSkinRef"].Text();
        if (Sidearms.Contains(name)) skin["rarityRef"] = "weapon_rarity_3";
        const int perkCount = name == "skin_mac10_exotic_fire" ? 4 : WithPerk.Contains(name);
        for (int index = 0; index < perkCount; index++) {
            Node& perk = migration.now.AddRow("weaponPerksStateTable");
            perk["index"] = index;
            perk["skinId"] = Parse<int64_t>(id);
        }
    }
}

void ConvertHeroes(Migration& migration) {
    Save& now = migration.now;
    migration.Carry("heroRepositoryData", "heroStateTable");
    for (auto& [id, hero] : Rows(now["heroStateTable"])) {
        const Node& old = Rows(migration.old["heroRepositoryData"]).Get(id);
        const Node& equipped = old["equippedSkin"];
        Set<String> skins;
        for (const Node& skin : old["unlockedSkins"].Items()) skins.Add(skin.Text());
        if (!equipped.IsNull()) skins.Add(equipped.Text());
        for (const String& skin : skins) {
            Node& row = now.AddRow("heroSkinStateTable");
            row["heroId"] = Parse<int64_t>(id);
            row["skinRef"] = skin;
            if (Links(equipped, skin)) hero["equippedSkinId"] = now["heroSkinStateTable"]["nextId"].Integer() - 1;
        }
    }
}

// Ids were saved with their quotes.
String Unquoted(const Node& id, const char* none) {
    return id.IsNull() || id.Text().Length() <= 2 ? none : id.Text().Substring(1, id.Text().Length() - 2);
}

void ConvertPendingRewards(Migration& migration) {
    for (auto& [id, pending] : Rows(migration.now["storePendingRewardStateTable"])) {
        const Node& analytics = Rows(migration.old["storePendingRewardStateTable"]).Get(id)["analytics"];
        for (const char* member :
            {"contentTag", "distributionTag", "isTopUp", "priceCents", "transactionId", "ecoSource"})
            pending[member] = analytics[member].Clone();
        pending["storeProductRef"] = Unquoted(analytics["storeProductRefId"], "__fake_product_id");
        pending["storeCategoryRef"] = Unquoted(analytics["storeCategoryRefId"], "__fake_category_id");
    }
}

void ConvertBattlePasses(Migration& migration) {
    migration.Carry("battlePassRepositoryData", "battlePassStateTable");
    for (const auto& [id, old] : Rows(migration.old["battlePassRepositoryData"])) {
        Rows(migration.now["battlePassStateTable"]).Get(id)["battlePassRef"] = old["entityRef"].Clone();
        std::map<int64_t, std::array<bool, 2>> claimed;
        for (const Node& reward : old["claimedRewards"].Items())
            claimed[reward["milestoneId"]["index"].Integer()][reward["isPremium"].Bool()] = true;
        for (const auto& [index, isClaimed] : claimed) {
            Node& row = migration.now.AddRow("battlePassMilestoneStateTable");
            row["index"] = index;
            row["passId"] = Parse<int64_t>(id);
            row["isCommonRewardClaimed"] = isClaimed[0];
            row["isPremiumRewardClaimed"] = isClaimed[1];
        }
    }
}

void ConvertPayments(Migration& migration) {
    Node& common = migration.now.GetOrAdd("iapTrackersCommonState");
    for (const Node& payment : migration.old["payments"].Items()) {
        migration.AddRow("iapTrackerStateTable", payment, "PaymentData");
        Increase(common["totalPaymentsMils"], payment["amountMils"].Integer());
        common["lastPaymentDate"] = std::max(common["lastPaymentDate"].Integer(), payment["paymentDate"].Integer());
    }
}

void ConvertDropQueues(Migration& migration) {
    migration.Carry("randomDropQueueStateRepositoryData", "randomDropQueueStateTable");
    for (const auto& [id, old] : Rows(migration.old["randomDropQueueStateRepositoryData"])) {
        Rows(migration.now["randomDropQueueStateTable"]).Get(id)["queueRef"] = old["randomDropQueueRef"].Clone();
        for (const Node& index : old["droppedItemIndexes"].Items()) {
            Node& row = migration.now.AddRow("randomDropElementStateTable");
            row["index"] = index.Integer();
            row["queueId"] = Parse<int64_t>(id);
        }
    }
}

void ConvertPopups(Migration& migration) {
    migration.Carry("offerPopupCommonState", "storePopupCommonState");
    migration.Carry("offerPopupStateTable", "storePopupStateTable");
    RemoveIf(Rows(migration.now["storePopupStateTable"]), [&](const String& id, Node& popup) {
        const Node& productId = Rows(migration.old["offerPopupStateTable"]).Get(id)["productId"];
        const Node* product = Rows(migration.old["storeProductStateTable"]).Find(ToText(productId.Integer()));
        if (product) popup["keyRef"] = (*product)["productRef"].Clone();
        return !product;
    });
}

void ShowActFanfares(Save& now) {
    const auto progressOf = [&](int region) {
        const Node* row = FindRow(now["regionStateTable"], "regionRef", Campaign::RegionId(region));
        return row ? (*row)["progress"].Integer() : -1;
    };
    for (int region = 1; region <= Campaign::RegionCount; region++) {
        const int64_t progress = progressOf(region);
        const bool isOpen = region > 1 && progressOf(region - 1) >= Campaign::RoomCount(region - 1);
        if (progress < 0 || (progress == 0 && !isOpen)) continue;
        now.GetOrAddRow("campaignActStateTable", "actRef", Campaign::ActId(region))["isFanfareShown"] = true;
    }
}

// A player who had completed a region has completed all up to the one that took its place.
void ConvertProgress(Save& now) {
    constexpr int OldRoomCount = 10;
    constexpr int Successors[] = {1, 2, 3, 5, 7, 10, 12, 15, 18, 21, 22, 24, 27, 31, 32, 35, 37, 40, 41, 42};
    int lastCompleted = 0;
    for (int region = 1; region <= std::ssize(Successors); region++) {
        const Node* row = FindRow(now["regionStateTable"], "regionRef", Campaign::RegionId(region));
        if (!row || (*row)["progress"].Integer() < OldRoomCount) break;
        lastCompleted = Successors[region - 1];
    }
    if (lastCompleted == 0) return;
    for (int region = 1; region <= Campaign::RegionCount; region++)
        now.GetOrAddRow("regionStateTable", "regionRef", Campaign::RegionId(region))["progress"] =
            region <= lastCompleted ? Campaign::RoomCount(region) : 0;
}

void ConvertAfkBoost(Save& now) {
    Node& products = now["storeProductStateTable"];
    Node* forAds = FindRow(products, "productRef", "id_store_product_afk_boost_for_ads");
    const Node* forFree = FindRow(products, "productRef", "id_store_product_afk_boost_for_free");
    if (!forAds) return;
    if (forFree)
        (*forAds)["removeTask"] = (*forFree)["removeTask"].Clone();
    else
        RemoveIf(Rows(products), [&](const String&, const Node& row) { return &row == forAds; });
}

// Players of this version need no tutorial any more.
void FinishTutorials(Node& tutorial) {
    const auto list = [](std::initializer_list<const char*> ids) {
        NodeList items;
        for (const char* id : ids) items.Add(id);
        return items;
    };
    if (tutorial.IsNull()) return;
    tutorial["finishedTutorials"] = list({"tutorial_meta_afk_reward", "tutorial_meta_challenge",
        "tutorial_meta_downgrade", "tutorial_meta_elemental_equip", "tutorial_meta_elemental_icons",
        "tutorial_meta_equipment", "tutorial_meta_equipment_upgrade", "tutorial_meta_exchange_event",
        "tutorial_meta_fusion", "tutorial_meta_hero", "tutorial_meta_quests", "tutorial_meta_store_mystery_box",
        "tutorial_meta_talents", "tutorial_meta_trials", "tutorial_start_gameplay"});
    tutorial["completedTutorialScenarios"] = list({"scn_r04_runner_tutor_1x3", "scn_r06_acidspitter_tutor_1x3",
        "scn_elem_tutor", "scn_r08_towershield_tutor_3x3", "scn_r12_exploder_tutor_3x3", "scn_r13_sniper_tutor_1x3",
        "scn_r18_pouncer_tutor_3x3", "scn_r21_rocket_tutor_1x3", "scn_r23_puker_tutor_1x3", "scn_r26_buffer_tutor_1x3",
        "scn_r29_gluespitter_tutor_3x3", "scn_r32_enragedtank_tutor_3x3", "scn_r36_burstshooter_tutor_3x3"});
}

void ConvertCurrencies(Migration& migration) {
    static const Set<String> Currencies{"challenge_ticket", "energy", "exchange_event_coin", "exchange_event_coin_2",
        "exchange_event_coin_3", "exchange_event_coin_4", "exchange_event_coin_5", "exchange_event_coin_6",
        "exchange_event_coin_7", "exchange_event_coin_8", "exchange_event_coin_9", "exchange_event_coin_10",
        "exchange_event_coin_11", "exchange_event_coin_12", "exchange_event_coin_13", "hc", "hero_exp",
        "horde_event_01_coin", "horde_event_01_energy", "horde_event_02_coin", "horde_event_02_energy",
        "horde_event_03_coin", "horde_event_03_energy", "horde_event_04_coin", "horde_event_04_energy",
        "horde_event_05_coin", "horde_event_05_energy", "id_first_battle_pass_xp_currency",
        "id_first_battle_pass_xp_currency_s2", "id_first_battle_pass_xp_currency_s3",
        "id_first_battle_pass_xp_currency_s4", "id_first_battle_pass_xp_currency_s5",
        "id_first_battle_pass_xp_currency_s6", "id_first_battle_pass_xp_currency_s7",
        "id_first_battle_pass_xp_currency_s8", "mbox_key", "mbox_key_2", "part", "part_backpack", "part_bracelet",
        "part_face", "part_ring", "part_tattoo", "part_trinket", "rt", "sc", "tc", "tower_ticket_reward"};
    for (const auto& [id, counter] : migration.old["persistent"].Members())
        if (Currencies.Contains(id))
            migration.AddRow("currencyStateTable", counter, "PersistentState")["currencyRef"] = id;
}

void ConvertStatistics(Migration& migration) {
    const NodeMap& trackers = Rows(migration.old["gameplayTrackers"]);
    if (trackers.IsEmpty()) return;
    Node& state = migration.now["gameplayStatisticsState"];
    state = migration.CarryRecord(trackers.begin()->value, "GameplayTrackerState", "GameplayStatisticsStateDto");
    NodeMap& kills = state["stats"]["enemiesKilled"].Members();
    RenameItem(kills, "mob_brute_air_strike", "mob_brute_airstrike");
    RenameItem(kills, "mob_thething_air_strike_acid", "mob_thething_airstrike_acid");
    RenameItem(kills, "mob_zyborg_air_strike", "mob_zyborg_airstrike");
    RenameItem(kills, "mob_zyborg_air_strike_acid", "mob_zyborg_airstrike_acid");
}

void ConvertTo_2_2_0(Migration& migration) {
    migration.Carry("currencyTrackers", "currencyTrackerStateTable");
    migration.Carry("leaderboardsRepositoryData", "leaderboardStateTable");
    migration.Carry("randomDropCollectionTrackers", "randomDropCollectionTrackerStateTable");
    migration.Carry("trialsChapters", "trialsChapterStateTable");
    migration.Carry("trialsSectors", "trialsSectorStateTable");
    ConvertHordeEvents(migration);
    ConvertChallengeTrackers(migration);
    ConvertWeaponSkins(migration);
    ConvertHeroes(migration);
    ConvertPendingRewards(migration);
    ConvertBattlePasses(migration);
    ConvertPayments(migration);
    ConvertDropQueues(migration);
    ConvertPopups(migration);
    ShowActFanfares(migration.now); // needs the old progress
    ConvertProgress(migration.now);
    ConvertAfkBoost(migration.now);
    FinishTutorials(migration.now["tutorial"]);
    ConvertCurrencies(migration);
    ConvertStatistics(migration);
}

} // namespace

const Step To_2_2_0{
    .version = "2.2.0",
    .leftBehind = "armoryPresetStateTable dropCounters sessionPreferencesData",
    .cleanUp = CleanUpFor_2_2_0,
    .convert = ConvertTo_2_2_0,
};

} // namespace Kvd::GameStateConversionSystem::Conversion
