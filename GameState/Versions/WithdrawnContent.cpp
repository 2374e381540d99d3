#include "Versions/WithdrawnContent.h"

#include "Text/Parse.h"
#include "Types/List.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

constexpr const char* Patterns[] = {
    // Exchange events
    "id_exchange_event_1-20",
    "exchange_event_coin_2-20",
    "id_exchange_{,2-20_}product_1-13",
    "id_store_offer_exchange_{,2-20_}offer_1-8",
    "id_quest_exchange_{,2-20_}tutorial_game_login",
    "id_quest_exchange_{,2-20_}event_chest_1-10",
    "id_quest_exchange_{,2-20_}{clear_rooms,daily_deal_purchase,gameplay_time,kill_bosses,kill_enemies,"
    "kill_with_headshot,open_chest,play_challenge,spend_sc,start_campaign}_1-7",
    "id_quest_exchange_14-20_watch_cva_1-3",
    // Horde events
    "horde_event_01-27{,_premium,_leaderboard,_energy,_coin}",
    "region_horde_event_01-03_{hard,medium}",
    "id_horde_event_01-04_milestone_1-25",
    "id_horde_event_05-27_milestone_1-30",
    "id_store_horde_{,02-04_,06-14_}exchange_item_1-10",
    "id_store_horde_05_exchange_item_1-13",
    "id_store_horde_15-27_exchange_item_1-12",
    "id_store_horde_{,02-27_}{energy_small,energy_big,offer_coins_small,offer_coins_medium,offer_coins_big,"
    "offer_event_pass}",
    "__generated_id_store_horde_01-27_offer_event_pass_gameplay",
    "id_energy_horde_event_01-27_product_{x8,x24,big_2nd,big_3rd}",
    "id_energy_horde_event_05-27_product_ads",
    // Seasons
    "id_battle_pass_season_1-12",
    "id_{first,second,s3-12}_pass_premium",
    "id_first_battle_pass_xp_currency{,_s2-12}",
    "id_battle_pass_{,s2-12_}{premium_1-2,levels_1-3}",
    "id_quest_{enter_game,start_gameplay,watch_ads,upgrade_equipment,kill_enemies,spend_energy,"
    "complete_all_quests}_daily",
    "id_quest_s2-12_{enter_game,start_gameplay,spend_sc,upgrade_equipment,kill_enemies,spend_energy,"
    "complete_all_quests}_daily",
    "id_quest_s9-12_watch_cva_daily",
    // Chains of offers
    "id_catalog_chain_offer_01-29",
    "id_store_chain_offer_{,02-10_,12_,14_,16_,18_,20_,22_,24_,26_,28_}step_01-15",
    "id_store_chain_offer_{11,13,15,17,19,21,23,25,27,29}_step_01-18",
    // Queue boxes
    "id_queue_drop{,_2-75}",
    "id_group_queue_box{,_2-75}",
    "id_store_products_queue_box{,_2-75}_catalog",
    "id_store_product_queue_box_{,2-75_}1-10",
};

// The weekly quests of the seasons.
constexpr struct {
    const char *seasons, *weeks, *quests;
} Weeks[] = {
    {"{,s2_}", "1",
        "N_kill_N_bosses,purchase_talent,fuse_equipment,watch_ads,spend_sc,spend_revive_token,spend_energy"},
    {"", "2",
        "kill_with_headshot,spend_part_backpack,clear_rooms,watch_ads,spend_energy,fuse_equipment,upgrade_equipment"},
    {"s2_", "2",
        "kill_with_headshot,spend_part_backpack,clear_rooms,spend_part_trinket,spend_energy,fuse_equipment,"
        "upgrade_equipment"},
    {"{,s2_}", "3",
        "spend_hc,spend_part_bracelet,spend_sc,gameplay_time,upgrade_equipment,spend_revive_token,start_gameplay"},
    {"", "4", "spend_energy,spend_part_trinket,clear_rooms,kill_with_headshot,watch_ads,upgrade_equipment"},
    {"s2_", "4", "spend_energy,spend_part_trinket,clear_rooms,kill_with_headshot,spend_part_face,upgrade_equipment"},
    {"", "5", "gameplay_time,spend_revive_token,spend_sc,fuse_equipment,spend_hc,spend_part_ring"},
    {"", "6", "watch_ads,spend_part_face,spend_energy,kill_with_headshot,clear_rooms,upgrade_equipment"},
    {"", "7", "spend_part_tattoo,spend_sc,gameplay_time,spend_hc,fuse_equipment,spend_revive_token"},
    {"", "8", "start_gameplay,N_kill_N_bosses,clear_rooms,spend_energy,upgrade_equipment,watch_ads"},
    {"s3-12_", "1", "N_kill_N_bosses,spend_part_tattoo,fuse_equipment,start_campaign,spend_sc,free_sc,spend_energy"},
    {"s4-5_", "6", "N_kill_N_bosses,spend_part_tattoo,fuse_equipment,start_campaign,spend_sc,free_sc,spend_energy"},
    {"s3-12_", "2", "kill_with_headshot,clear_rooms,open_chest,spend_energy,fuse_equipment,upgrade_equipment"},
    {"s3-5_", "2", "spend_part_backpack"},
    {"s6-12_", "2", "daily_deal_purchase"},
    {"s4-5_", "{7,11}",
        "kill_with_headshot,spend_part_backpack,clear_rooms,open_chest,spend_energy,fuse_equipment,upgrade_equipment"},
    {"s3-12_", "3",
        "spend_hc,spend_part_bracelet,spend_sc,gameplay_time,upgrade_equipment,play_challenge,start_gameplay"},
    {"s4-5_", "{8,12}",
        "spend_hc,spend_part_bracelet,spend_sc,gameplay_time,upgrade_equipment,play_challenge,start_gameplay"},
    {"s3-12_", "4",
        "daily_deal_purchase,spend_energy,spend_part_trinket,clear_rooms,kill_with_headshot,spend_part_face"},
    {"s3-5_", "4", "upgrade_equipment"},
    {"s6-12_", "4", "fuse_equipment"},
    {"s4-5_", "9",
        "daily_deal_purchase,spend_energy,spend_part_trinket,clear_rooms,kill_with_headshot,spend_part_face,"
        "upgrade_equipment"},
    {"s5_", "13",
        "daily_deal_purchase,spend_energy,spend_part_trinket,clear_rooms,kill_with_headshot,open_chest,"
        "upgrade_equipment"},
    {"s3-5_", "5",
        "spend_revive_token,spend_energy,spend_part_ring,clear_rooms,kill_with_headshot,start_campaign,gameplay_time"},
    {"s4-5_", "10",
        "spend_revive_token,spend_energy,spend_part_ring,clear_rooms,kill_with_headshot,start_campaign,gameplay_time"},
    {"{,s2_}", "1-4", "kill_N_mobs"},
    {"", "5-8", "kill_N_mobs"},
    {"s3-12_", "1-4", "kill_N_mobs"},
    {"s3-5_", "5", "kill_N_mobs"},
    {"s4-5_", "6-12", "kill_N_mobs"},
    {"s5_", "13", "kill_N_mobs"},
};

Set<String> ReadAll() {
    Set<String> ids;
    for (const char* pattern : Patterns) AddIds(pattern, ids);
    for (const auto& [seasons, weeks, quests] : Weeks)
        AddIds(std::string("id_quest_") + seasons + "{" + quests + "}_w" + weeks, ids);
    return ids;
}

} // namespace

void AddIds(const std::string& pattern, Set<String>& ids) {
    if (const size_t open = pattern.find('{'); open != std::string::npos) {
        const size_t close = pattern.find('}', open);
        for (const String& text : String(pattern.substr(open + 1, close - open - 1)).Split(","))
            AddIds(pattern.substr(0, open) + std::string(text.View()) + pattern.substr(close + 1), ids);
        return;
    }
    const size_t dash = pattern.find('-');
    if (dash == std::string::npos) {
        ids.Add(pattern);
        return;
    }
    const size_t start = pattern.find_last_not_of("0123456789", dash - 1) + 1;
    const size_t end = std::min(pattern.find_first_not_of("0123456789", dash + 1), pattern.size());
    const std::string first = pattern.substr(start, dash - start);
    const int last = Parse<int>(pattern.substr(dash + 1, end - dash - 1));
    for (int number = Parse<int>(first); number <= last; number++) {
        std::string digits = std::to_string(number);
        if (first[0] == '0' && digits.size() < first.size()) digits = "0" + digits;
        AddIds(pattern.substr(0, start) + digits + pattern.substr(end), ids);
    }
}

const Set<String>& WithdrawnContent() {
    static const Set<String> ids = ReadAll();
    return ids;
}

} // namespace Kvd::GameStateConversionSystem::Conversion
