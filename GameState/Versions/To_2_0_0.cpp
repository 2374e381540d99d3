#include "Text/Parse.h"
#include "Types/Set.h"
#include "Versions/Steps.h"

// Weapons have skins, of which the player has one or more, and worn equipment has slots.
namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

constexpr std::string_view Sidearms[] = {"desert_eagle", "gold_desert_eagle", "mauser", "shuriken", "twin_revolvers"};
constexpr std::string_view OtherWeapons[] = {"ak", "classic_shotgun", "double_barraled", "mac10", "mateba", "minigun",
    "nailgun", "plasma", "revolver847", "rocket_launcher", "rocket_pistol", "sawthrower", "xm117"};

void ConvertWeapons(Passage& passage) {
    constexpr std::string_view GroupPrefix = "__generated_weapongroupref_id_wpn_";
    for (const auto& [id, weapon] : Rows(passage.old["weaponsRepositoryData"])) {
        const Node& group = weapon["weaponsGroupRef"];
        if (!weapon["isUnlocked"].Bool() || group.IsNull() || !group.Text().StartsWith(GroupPrefix)) continue;
        const std::string_view name = group.Text().View().substr(GroupPrefix.size());
        const bool isSidearm = std::ranges::count(Sidearms, name) > 0;
        if (!isSidearm && std::ranges::count(OtherWeapons, name) == 0) continue;
        Node& skin = passage.now.AddRow("weaponsRepositoryData");
        skin["weaponSkinRef"] = "skin_" + String(name);
        skin["isUnlocked"] = true;
        skin["equipped"] = !isSidearm || weapon["equipped"].Bool();
        skin["rarityRef"] = "weapon_rarity_1";
    }
    for (auto& [id, pending] : Rows(passage.now["storePendingRewardsRepositoryData"]))
        if (!pending["rewards"].IsNull())
            for (const std::span<const std::string_view> weapons :
                {std::span<const std::string_view>(Sidearms), std::span<const std::string_view>(OtherWeapons)})
                for (const String name : weapons)
                    RenameItem(pending["rewards"]["_items"].Members(), "wpn_" + name + "_01", "skin_" + name);
}

void ConvertEquipment(const Save& old, Save& now) {
    if (!old["equipment"].IsNull()) {
        Node& table = now["equipmentRepositoryData"];
        for (const auto& [id, item] : old["equipment"]["equipmentInstances"].Members()) {
            // What is worn names the id.
            table["nextId"] = Parse<int64_t>(id);
            Node& row = now.AddRow("equipmentRepositoryData");
            row["itemRef"] = item["equipmentItemRef"].Clone();
            row["upgradeLevelIndex"] = item["upgradeLevel"].Integer();
            row["fusionLevelIndex"] = item["fusionLevel"].Integer();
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

} // namespace

const Step To_2_0_0{
    .former = "1.2.1",
    .version = "2.0.0",
    .leftBehind = "sessionPreferencesData towers challenges challengeDifficulties weaponsRepositoryData",
    .convert =
        [](Passage& passage) {
    Save& now = passage.now;
    ConvertWeapons(passage);
    ConvertEquipment(passage.old, now);
    ConvertTrials(now);
    RemoveIf(Rows(now["storeRepositoryData"]),
        [](const String&, const Node& row) { return Links(row["productRef"], "id_store_offer_gold_1"); });
    for (auto& [id, tracker] : Rows(now["gameplayTrackers"]))
        tracker["stats"]["battleRoomsCleared"] = tracker["stats"]["roomsCleared"].Integer();
},
};

} // namespace Kvd::GameStateConversionSystem::Conversion
