#pragma once
#include "FormerSaves/SaveWriter.h"
#include "Reference/RecordClasses.h"
#include "Reference/Reference.h"
#include "Text/Format.h"
#include "Text/ToText.h"
#include "Versions/Campaign.h"

namespace Kvd::Test {

// The save of a former version's player who has one of everything: a table has a row for each record that today's
// static data still has, and one for a record that is gone. He has won the first regions, and is in the next one.
class RichSave {
public:
    struct Options {
        DateTime now;
        int32_t wonRegions = 12;
        int32_t number = 2;            // of most things, and their levels
        bool areSideLinksGone = false; // those to other records than the one that a row stands for
    };

    RichSave(std::string_view version, const IReference& reference, Options options)
        : _reference(reference), _options(options), _version(version) {
        for (const auto& [name, type] : Schema::Of(version).Root().members)
            root.Members().Add(name, name == "version" ? Node(version) : Write(type, {"GameState", name, 0}));
    }

    Node root = NodeMap();

private:
    struct Place {
        std::string_view record, member;
        int32_t index; // of the row or entry
    };

    bool IsBefore(std::string_view version) const {
        return FormerVersions().IndexOf(_version) < FormerVersions().IndexOf(version);
    }

    // Returns the ids of a class that the version may have known. The first one is gone, except that of a region.
    const List<String>& IdsOf(const String& className) {
        if (const List<String>* known = _ids.Find(className)) return *known;
        List<String> ids;
        if (className == "RegionRef")
            for (int32_t region = 1; region <= (IsBefore("2.2.0") ? 20 : Campaign::RegionCount); region++)
                ids.Add(Campaign::RegionId(region));
        else if (className == "WeaponsGroupRef")
            for (const char* name : {"desert_eagle", "plasma", "mauser", "classic_shotgun", "mac10"})
                ids.Add(Format("__generated_weapongroupref_id_wpn_{0}", name));
        else
            ids.Add("former_" + className);
        for (const auto& known : Reference::RecordClasses())
            if (known.type->name == className && className != "RegionRef" && className != "EntityRef")
                for (const Ref<EntityRef> record : _reference.GetAll<EntityRef>())
                    if (TypeOf(*record).Is(*known.type)) ids.Add(record->id.id);
        return _ids.Set(className, std::move(ids));
    }

    // Some links say in their names only what they lead to.
    static String ClassOf(const SavedType& link, const Place& place) {
        constexpr std::pair<std::string_view, const char*> classes[] = {{"persistent", "CurrencyRef"},
            {"_items", "CurrencyRef"}, {"items", "CurrencyRef"}, {"runsByRegion", "RegionRef"},
            {"itemSlots", "EquipmentSlotRef"}, {"entries", "AfkRewardRef"}, {"dropCounters", "DropCounterRef"},
            {"enemiesKilled", "BotAssemblyRef"}, {"enemyRef", "BotAssemblyRef"}};
        const auto known = std::ranges::find(classes, place.member, [](const auto& entry) { return entry.first; });
        return known == std::end(classes) ? link.name : String(known->second);
    }

    // Returns the link to the record that a row stands for: a WeaponSkinState has a WeaponSkinRef.
    static const String* OwnLink(const SavedRecord& record) {
        const String* first = nullptr;
        for (const auto& [name, type] : record.members) {
            if (type.form != SavedType::Link) continue;
            if (record.name.StartsWith(type.name.Substring(0, type.name.Length() - 3))) return &name;
            if (!first) first = &name;
        }
        return first;
    }

    Node WriteRecord(const SavedRecord& record, int32_t index) {
        NodeMap members;
        const String* own = OwnLink(record);
        for (const auto& [name, type] : record.members) {
            const Place place{record.name, name, index};
            if (type.form != SavedType::Link || name == *own) {
                members.Add(name, Write(type, place));
            } else {
                const List<String>& ids = IdsOf(type.name);
                const bool isGone = _options.areSideLinksGone || ids.Count() == 1;
                members.Add(name, isGone ? ids[0] : ids[1 + index % (ids.Count() - 1)]);
            }
        }
        return members;
    }

    Node Write(const SavedType& type, const Place& place) {
        switch (type.form) {
        case SavedType::Bool: return IsOn(place);
        case SavedType::Text: return "\"text\"";
        case SavedType::Link: {
            if (place.member == "selectedRegionRef") return Campaign::RegionId(_options.wonRegions + 1);
            const List<String>& ids = IdsOf(ClassOf(type, place));
            return ids[place.index % ids.Count()];
        }
        case SavedType::Enum: return NameOf(*type.names);
        case SavedType::Float:
        case SavedType::Decimal: return "2.5";
        case SavedType::Time: return TimeOf(place.member).UnixMilliseconds();
        case SavedType::Record:
            if (type.name != "Task") return WriteRecord(*type.record, place.index);
            if (place.record == "Task") return {};
            return Node::Parse(
                _options.areSideLinksGone ? R"({"taskRef":"former_task"})" : R"({"taskRef":"task_endless"})");
        case SavedType::Optional: return Write(type.Element(), place);
        case SavedType::List:
        case SavedType::Set: {
            NodeList items;
            items.Add(Write(type.Element(), place));
            return items;
        }
        case SavedType::Map: return WriteMap(type, place);
        case SavedType::Single:
        case SavedType::Table: return WriteTable(*type.Element().record);
        default: return NumberOf(place);
        }
    }

    Node WriteMap(const SavedType& type, const Place& place) {
        NodeMap entries;
        const SavedType& key = type.arguments[0];
        const auto add = [&](const String& id) {
            entries.Add(id, Write(type.Element(), {place.record, place.member, entries.Count()}));
        };
        if (key.names)
            for (const auto& [number, name] : *key.names) add(name);
        else if (key.form == SavedType::Link)
            for (const String& id : IdsOf(ClassOf(key, place))) add(id);
        else
            for (int32_t id = 1; id <= 8; id++) add(ToText(id));
        return entries;
    }

    Node WriteTable(const SavedRecord& record) {
        const String* own = OwnLink(record);
        const int32_t count = own ? IdsOf(ClassOf(record.members.Get(*own), {record.name, *own, 0})).Count() : 3;
        NodeMap table, rows;
        for (int32_t index = 0; index < count; index++) rows.Add(ToText(index + 1), WriteRecord(record, index));
        table.Add(IsBefore("2.1.0") ? "creationIndex" : "nextId", count + 1);
        table.Add(IsBefore("2.1.0") ? "states" : "items", std::move(rows));
        return table;
    }

    // What he wears first is gone.
    static bool IsOn(const Place& place) {
        constexpr std::string_view off[] = {"autoPresetEnabled", "banned", "cheatTrustDeviceTimeUsed", "expired",
            "hideHeroModelMask", "isConditionRewardWaiting", "isDebugMediators", "isDebugRegionRefIdVisible",
            "isExpirationPending", "isExpired", "isForceEnabled", "isInfinite", "isInterrupted", "isOnCooldown",
            "isRewardForEventClaimed", "isSetBonusesDeactivated", "isStatusClaimed", "isTopUp", "lastConditionMet",
            "showDebugProductIds", "suppressOfferPopups", "waitingCooldown"};
        if (place.member == "equipped") return place.index == 0;
        return std::ranges::find(off, place.member) == std::end(off);
    }

    static String NameOf(const EnumNames& names) {
        for (const auto& [number, name] : names)
            for (const char* wanted : {"Validated", "Added", "Started", "ActivePaid", "Active"})
                if (name == wanted) return name;
        return names.begin()->value;
    }

    DateTime TimeOf(std::string_view member) const {
        if (member == "creationTime") return _options.now - 300 * TimeSpan::Day;
        if (member == "expireTime" || member == "rewardsClaimDeadlineTime") return _options.now + 20 * TimeSpan::Day;
        return _options.now - TimeSpan::Day;
    }

    int64_t NumberOf(const Place& place) const {
        const bool isWon = place.index < _options.wonRegions;
        if (place.member == "progress" && place.record.starts_with("RegionState"))
            return !isWon ? 0 : IsBefore("2.2.0") ? 10 : Campaign::RoomCount(place.index + 1);
        // The first goal of a region is to win it. Until 2.4.1, the number of passed rooms told that.
        if (place.member == "finishedBitMask") return isWon && !IsBefore("2.4.1");
        if (place.member == "rewardsIndex") return 0;
        if (place.member == "collectionIndex") return 0;
        if (place.member == "itemSlots" || place.member.starts_with("equipped") || place.member.ends_with("Id"))
            return place.index + 1;
        return _options.number;
    }

    const IReference& _reference;
    const Options _options;
    const String _version;
    Map<String, List<String>> _ids;
};

} // namespace Kvd::Test
