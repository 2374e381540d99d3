#include "Text/Parse.h"
#include "Types/Set.h"
#include "Versions/Steps.h"

// Weapons have skins, of which the player has one or more, and worn equipment has slots.
namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

constexpr std::string_view Weapons[] = {"desert_eagle", "gold_desert_eagle", "mauser", "shuriken", "twin_revolvers",
    "ak", "classic_shotgun", "double_barraled", "mac10", "mateba", "minigun", "nailgun", "plasma", "revolver847",
    "rocket_launcher", "rocket_pistol", "sawthrower", "xm117"};

constexpr int SidearmCount = 5; // the first ones; all others are always worn

void ConvertWeapons(Migration& migration) {
    constexpr std::string_view GroupPrefix = "__generated_weapongroupref_id_wpn_";
    for (const auto& [id, weapon] : Rows(migration.old["weaponsRepositoryData"])) {
        const Node& group = weapon["weaponsGroupRef"];
        if (!weapon["isUnlocked"].Bool() || group.IsNull() || !group.Text().StartsWith(GroupPrefix)) continue;
        const std::string_view name = group.Text().View().substr(GroupPrefix.size());
        const auto place = std::ranges::find(Weapons, name);
        if (place == std::end(Weapons)) continue;
        Node& skin = migration.now.AddRow("weaponsRepositoryData");
        skin["weaponSkinRef"] = "skin_" + String(name);
        skin["isUnlocked"] = true;
        skin["equipped"] = place >= Weapons + SidearmCount || weapon["equipped"].Bool();
        skin["rarityRef"] = "weapon_rarity_1";
    }
    for (auto& [id, pending] : Rows(migration.now["storePendingRewardsRepositoryData"]))
        if (!pending["rewards"].IsNull())
            for (const String name : Weapons)
                RenameItem(pending["rewards"]["_items"].Members(), "wpn_" + name + "_01", "skin_" + name);
}

void ConvertEquipment(Migration& migration) {
    const auto& [old, now] = std::tie(migration.old, migration.now);
    if (!old["equipment"].IsNull()) {
        Node& table = now["equipmentRepositoryData"];
        for (const auto& [id, item] : old["equipment"]["equipmentInstances"].Members()) {
            Node& row =
                Rows(table).Add(id, migration.CarryRecord(item, "EquipmentInstanceState", "EquipmentItemState"));
            row["itemRef"] = item["equipmentItemRef"].Clone();
            row["upgradeLevelIndex"] = item["upgradeLevel"].Integer();
            row["fusionLevelIndex"] = item["fusionLevel"].Integer();
            table["nextId"] = std::max(table["nextId"].Integer(), Parse<int64_t>(id) + 1);
        }
    }
    if (!old["outfit"].IsNull())
        for (const auto& [slot, id] : old["outfit"]["itemSlots"].Members()) {
            Node& row = now.AddRow("equipmentSlotsRepositoryData");
            row["slotRef"] = slot;
            if (id.Integer() != 0) row["equipmentId"] = id.Integer();
        }
}

void ConvertTrials(Save& now) {
    constexpr std::pair<int, const char*> Elements[] = {{4, "Fire"}, {5, "Lightning"}, {7, "Cold"}, {8, "Lightning"}};
    NodeMap& chapters = Rows(now["trialsChapters"]);
    RemoveIf(chapters, [](const String&, const Node& row) { return Links(row["chapterRef"], "id_weekly_chapter"); });
    RemoveIf(Rows(now["trialsSectors"]), [&](const String&, Node& sector) {
        const Node* chapter = chapters.Find(ToText(sector["parentChapterId"].Integer()));
        if (!chapter) return true;
        if (Links((*chapter)["chapterRef"], "id_rollercoaster_chapter") &&
            (*chapter)["selectedCollectionIndex"].Integer() == 0)
            for (const auto& [index, element] : Elements)
                if (sector["collectionIndex"].Integer() == index) sector["elementalDamageTagRef"] = element;
        return false;
    });
}

void ConvertTo_2_0_0(Migration& migration) {
    Save& now = migration.now;
    ConvertWeapons(migration);
    ConvertEquipment(migration);
    ConvertTrials(now);
    RemoveIf(Rows(now["storeRepositoryData"]),
        [](const String&, const Node& row) { return Links(row["productRef"], "id_store_offer_gold_1"); });
    for (auto& [id, tracker] : Rows(now["gameplayTrackers"]))
        tracker["stats"]["battleRoomsCleared"] = tracker["stats"]["roomsCleared"].Integer();
}

} // namespace

const Step To_2_0_0{
    .version = "2.0.0",
    .leftBehind = "sessionPreferencesData towers challenges challengeDifficulties weaponsRepositoryData",
    .convert = ConvertTo_2_0_0,
};

} // namespace Kvd::GameStateConversionSystem::Conversion
