/*
 * Turns the records of a reference into lists of options, and turns text into the choices of one
 * run. Each LauncherList pairs its captions with a function that writes the option at a given
 * index into a LaunchChoices, so a caller needs only a position and not the type behind it.
 * ParseLaunchChoices uses the same lists: it first applies the initial option of each list that
 * has options, and then the name=value pairs from left to right on top. The position of a caption
 * must therefore match the position of its record or value.
 */
#include "Launcher/LauncherLists.h"

#include "Records/Armory.h"
#include "Records/Bots.h"
#include "Records/Campaign.h"
#include "Records/Challenges.h"
#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Records/Hazards.h"
#include "Records/Heroes.h"
#include "Records/HordeEvents.h"
#include "Records/Maps.h"
#include "Records/Projectiles.h"
#include "Records/Rooms.h"
#include "Records/Weapons.h"
#include "Rooms/Director/ScenarioRefExtensions.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace Roomfall {

namespace {

constexpr int32_t MaxBotsCount = 20, MaxStaticBotsCount = 10;
constexpr const char* NoneOption = "-- None --";

// The ids of the records that `isListed` accepts. `none` is a first option that stands for no record.
template<class T, class Filter = bool (*)(const T&)>
LauncherList ListRecords(const IReference& reference, String name, Ref<T> LaunchChoices::* choice,
    const char* none = nullptr, Filter isListed = [](const T&) { return true; }) {
    LauncherList list{std::move(name)};
    // With `none`, the records start with one null Ref, which keeps them in step with the options:
    // option 0 writes null and option 1 the first listed record. Both get their entries together
    // below.
    std::vector<Ref<T>> records(none ? 1 : 0);
    if (none) list.options.Add(none);
    for (const Ref<T> record : reference.GetAll<T>()) {
        if (!isListed(*record)) continue;
        records.push_back(record);
        list.options.Add(record->id.id);
    }
    // The function holds its own copy of the records, so it still works after this call returns.
    // It doesn't check the index, which must be one of `options`.
    list.choose = [records, choice](LaunchChoices& choices, int32_t index) { choices.*choice = records[index]; };
    return list;
}

// The choice is the index of the option.
template<class T> LauncherList ListValues(String name, T LaunchChoices::* choice, List<String> options) {
    // The index itself is stored, so the order of the options is part of their meaning: for
    // "environment", choosing "Day" stores the value 2. Reordering the captions would change what
    // is chosen.
    return {std::move(name), std::move(options),
        [choice](LaunchChoices& choices, int32_t index) { choices.*choice = static_cast<T>(index); }};
}

// Both ends are included: Numbers(0, 20) has 21 options. A list that starts at 0 thus stores the
// very number it shows.
List<String> Numbers(int32_t first, int32_t last) {
    List<String> numbers;
    for (int32_t number = first; number <= last; number++) numbers.Add(Format("{0}", number));
    return numbers;
}

LauncherList ListRegions(const IReference& reference) {
    LauncherList list = ListRecords(reference, "region", &LaunchChoices::region);
    const List<Ref<RegionRef>>& regions = reference.GetAll<RegionRef>();
    // false sorts before true, so a region with an act comes before one without, whatever their
    // orderN: (act, 5) wins over (no act, 1). Among equals the lowest orderN wins.
    const auto rank = [](Ref<RegionRef> region) { return std::pair(!region->actRef, region->orderN); };
    // The position in `regions` is also the option's index, because this list has neither a filter
    // nor a first option for none. Without regions the result is 0.
    list.initial = static_cast<int32_t>(std::ranges::min_element(regions, {}, rank) - regions.begin());
    return list;
}

LauncherList ListGrenades(const IReference& reference) {
    LauncherList list = ListRecords(reference, "grenade", &LaunchChoices::grenade);
    const auto usual = reference.GetAll<GameConfigRef>()[0]->equipmentConfig->fallbackConfigRef->grenadeIfMissing;
    // This index counts through all records, so it fits the list only as long as ListRecords gets
    // no filter and no `none` here.
    list.initial = reference.GetAll<ProjectilePropertiesRef>().IndexOf(usual);
    return list;
}

int32_t CountRoomsOfLongestRegion(const IReference& reference) {
    // Starting at 1 leaves the room list with one option even if no region has rooms.
    int32_t most = 1;
    for (const Ref<RegionRef> region : reference.GetAll<RegionRef>()) most = std::max(most, region->rooms.Count());
    return most;
}

// An exact match is sought through the whole list before a partial one. With the options "AB" and
// "B", the text "B" chooses the second, although the first contains it too.
void ChooseByText(LaunchChoices& choices, const LauncherList& list, const String& text) {
    auto found = std::ranges::find(list.options, text);
    if (found == list.options.end())
        found = std::ranges::find_if(list.options, [&](const String& option) { return option.Contains(text); });
    if (found == list.options.end())
        throw FormatException(
            Format("There is no {0} \"{1}\". Choose from: {2}", list.name, text, String::Join(", ", list.options)));
    list.choose(choices, static_cast<int32_t>(found - list.options.begin()));
}

// Returns false when the name is not one of those without a list.
bool ChooseFreeValue(LaunchChoices& choices, const String& name, const String& value) {
    // levelSeed and snapshot also set the generator that uses them. A later pair can still change
    // it: after "levelSeed=x,generator=Common" the level seed is kept, but the generator is
    // Common.
    if (name == "seed")
        choices.seed = Parse<int32_t>(value);
    else if (name == "dropCounters")
        choices.usesDropCounters = Parse<int32_t>(value) != 0;
    else if (name == "levelSeed")
        std::tie(choices.generator, choices.levelSeed) = std::pair(GeneratorType::FromSeed, value);
    else if (name == "snapshot")
        std::tie(choices.generator, choices.snapshot) = std::pair(GeneratorType::FromSnapshot, value);
    else
        return false;
    return true;
}

} // namespace

std::vector<LauncherList> GetLauncherLists(const IReference& reference) {
    using Choices = LaunchChoices;
    const WeaponsConfigRef& weapons = *reference.GetAll<GameConfigRef>()[0]->weaponsConfigRef;
    // A weapon is listed only if the category of its skin's group is among those of the weapons
    // config. One without a skin or a group is left out before anything is read through the null
    // reference.
    const auto isInArmory = [&](const WeaponRef& weapon) {
        const Ref<WeaponSkinRef> skin = weapon.weaponSkinRef;
        return skin && skin->groupRef && weapons.categories.Contains(skin->groupRef->categoryRef);
    };
    const auto isAvailable = [](const HeroRef& hero) { return !hero.isUnavailable; };

    std::vector<LauncherList> lists;
    lists.push_back(ListRecords(reference, "hero", &Choices::hero, nullptr, isAvailable));
    lists.push_back(ListRecords(reference, "weapon", &Choices::weapon, "Default", isInArmory));
    lists.push_back(ListGrenades(reference));
    lists.push_back(ListRecords(reference, "mutator", &Choices::mutator, NoneOption));
    lists.push_back(ListRegions(reference));
    // The captions count from 1 but the stored index from 0, so room "3" gives a roomIndex of 2.
    lists.push_back(ListValues("room", &Choices::roomIndex, Numbers(1, CountRoomsOfLongestRegion(reference))));
    lists.push_back(ListRecords(reference, "map", &Choices::map, "Those of the region"));
    lists.push_back(ListValues(
        "environment", &Choices::environment, {"Default", "Morning", "Day", "Evening", "Night", "Fog", "Rain"}));
    lists.push_back(GetScenarioList(reference, ""));
    lists.push_back(ListRecords(reference, "hazards", &Choices::hazards, NoneOption));
    lists.push_back(ListRecords(reference, "hordeEvent", &Choices::hordeEvent, NoneOption));
    lists.push_back(ListRecords(reference, "testBot", &Choices::testBot));
    lists.push_back(ListValues("testBots", &Choices::testBotCount, Numbers(0, MaxBotsCount)));
    lists.push_back(ListValues("staticBots", &Choices::testStaticBotCount, Numbers(0, MaxStaticBotsCount)));
    lists.push_back(ListValues("generator", &Choices::generator, {"Common", "FromSeed", "FromSnapshot"}));
    return lists;
}

LauncherList GetScenarioList(const IReference& reference, const String& tag) {
    return ListRecords(
        reference, "scenario", &LaunchChoices::scenario, "-- Random --", [&](const BaseScenarioRef& scenario) {
        // Generic scenarios are left out whatever the tag. GetScenarioTags skips them as well, so
        // each tag it returns has at least one scenario here.
        return !scenario.generic && (tag.IsNullOrEmpty() || Gameplay::GetTag(&scenario) == tag);
    });
}

List<String> GetScenarioTags(const IReference& reference) {
    List<String> tags;
    for (const Ref<BaseScenarioRef> scenario : reference.GetAll<BaseScenarioRef>()) {
        const String& tag = Gameplay::GetTag(scenario);
        if (!scenario->generic && !tag.IsNullOrEmpty() && !tags.Contains(tag)) tags.Add(tag);
    }
    std::ranges::sort(tags, {}, &String::View);
    return tags;
}

LaunchChoices ParseLaunchChoices(const String& text, const IReference& reference) {
    LaunchChoices choices;
    const std::vector<LauncherList> lists = GetLauncherLists(reference);
    List<String> names{"seed", "levelSeed", "snapshot", "dropCounters"};
    for (const LauncherList& list : lists) {
        names.Add(list.name);
        // An empty list is passed over, since its function would read a record that doesn't exist.
        // That choice keeps the default of LaunchChoices.
        if (!list.options.IsEmpty()) list.choose(choices, list.initial);
    }
    // The commas are split first, so a value can't contain one. When a name is repeated the last
    // pair wins: "room=1,room=3" leaves a roomIndex of 2.
    for (const String& pair : text.Split(",", true)) {
        const int32_t end = pair.IndexOf("="); // a value may have more of them
        // This check also protects the lookup below: a name that passes it and isn't a free value
        // must be that of a list, so the result of `find` can be dereferenced.
        if (end < 0 || !names.Contains(pair.Substring(0, end)))
            throw FormatException(
                Format("\"{0}\" is not name=value with one of these names: {1}", pair, String::Join(", ", names)));
        const String name = pair.Substring(0, end), value = pair.Substring(end + 1);
        if (!ChooseFreeValue(choices, name, value))
            ChooseByText(choices, *std::ranges::find(lists, name, &LauncherList::name), value);
    }
    return choices;
}

} // namespace Roomfall
