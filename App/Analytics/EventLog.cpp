#include "Analytics/EventLog.h"

#include "BuildTag/BuildInfo.h"
#include "Diagnostics/Log.h"
#include "Equipment/EquipmentRules.h"
#include "Heroes/HeroesRules.h"
#include "Partners/OlvaDevice.h"
#include "Quality/QelQualitySettings.h"
#include "QualitySettings/PerformanceAnalytics.h"
#include "Records/Armory.h"
#include "Records/Currencies.h"
#include "Records/Drops.h"
#include "Records/Weapons.h"
#include "Text/AnyText.h"
#include "Types/Describe.h"

namespace Kvd::QualitySettings {
// Only the classes into which this program sorts a machine.
DESCRIBED(DeviceId)
DESCRIBE(DeviceId, VALUES(Invalid, Unknown, pc, androidUnknown, androidTier0, androidTier1, androidTier2, androidTier3,
                       androidTier4, androidTier5, androidTier6))
} // namespace Kvd::QualitySettings

namespace Kvd::Analytics {

void EventLog::Guard(const std::function<void()>& report) {
    try {
        report();
    } catch (const std::exception&) {
        LOG_AS(AppLogger, Error, "An analytics event was lost: {0}", ErrorText(std::current_exception()));
    }
}

void EventLog::LogEvent(const char* evtName, FieldGroups groups, const std::function<Envelope()>& describe) const {
    if (_isDisposed) return;
    Guard([&] {
        Envelope envelope = describe();
        JSON::NodeMap fields;
        for (const auto& [key, text] : {std::pair("st1", envelope.st1), {"st2", envelope.st2}, {"st3", envelope.st3},
                 {"st4", envelope.st4}, {"v", envelope.v}, {"level", envelope.level}})
            fields.Set(key, text.IsNull() ? "" : text);
        if (parameters->isReady() && groups != FieldGroups::None) AddMainInfoFields(fields);
        if (parameters->isReady() && groups == FieldGroups::MainAndPlayer) AddPlayerInfoFields(fields);
        for (auto& [key, value] : envelope.additional) fields.Set(key, std::move(value));
        _sharedAnalytics->LogEvent(evtName, std::move(fields));
    });
}

void EventLog::AddMainInfoFields(JSON::NodeMap& fields) const {
    const GameAnalyticsParams& player = *parameters;
    fields.Set("build", EngineBuildSystem::BuildInfo::buildTag());
    fields.Set("device_version", player.deviceInfo);
    fields.Set("installation_date", player.installationsTime());
    fields.Set("os_version", SystemInfo::Current().operatingSystem);
    fields.Set("sess_dur", player.sessionDuration());
    fields.Set("env", player.env);
    fields.Set("settings", player.settings());
    fields.Set("sid", player.timeStartSession());
    fields.Set("test_group", player.testGroup);
    fields.Set("tig", player.tigValue());
    fields.Set("totrev", player.totalSpendMoneyHundredth());
    fields.Set("pl", player.playerLevel());
    fields.Set("item_equip_meta_dialog", player.itemEquipReminderDialogStatus());
    fields.Set("meta_banner", player.metaBanner());
    fields.Set("idfa", _scope->Resolve<IOlvaDevice>()->IDFA());
    fields.Set("progress", player.GetProgressStats().Text());
    fields.Set("power ", player.power()); // the service expects the space
    fields.Set("sub", player.subs().Text());
}

void EventLog::AddPlayerInfoFields(JSON::NodeMap& fields) const {
    const auto& equipment = parameters->Get<EquipmentRules>();
    JsonObject gear;
    gear.Set("active_hero", parameters->GetHeroProgress(parameters->Get<HeroesRules>().GetEquippedHero()));
    for (const EquipmentId item : equipment.GetEquippedItems())
        gear.Set(IdOf(equipment.GetItemRef(item)), GetItemStats(item));
    fields.Set("talents", parameters->GetPlayerTalentsProgress());
    fields.Set("currency_balance", parameters->GetPlayerCurrencies());
    fields.Set("eq_gear", gear.Text());
}

void EventLog::LogTechStuff(const char* type, Map<String, String> extraTechParams, JSON::NodeMap extraParams) const {
    LogEvent("tech_stuff", FieldGroups::Main, [&] {
        for (const auto& [name, value] : QualitySettings::PerformanceAnalytics::GetDeviceInfo())
            extraTechParams.Add(name, value);
        extraTechParams.Add("qsId", TextOf(_scope->Resolve<Common::QualitySettings::QelQualitySettings>()->deviceId()));
        extraTechParams.Add("analyticDeviceId", QualitySettings::DeviceInfo::AnalyticDeviceId());
        Envelope envelope{.st3 = type};
        envelope.additional.Set("tech_json", JsonObject::Encode(extraTechParams));
        for (auto& [key, value] : extraParams) envelope.additional.Set(key, std::move(value));
        return envelope;
    });
}

void EventLog::LogTutorialEvent(const String& tutorialName, const String& stepId) const {
    LogEvent("tutorial_step_start", [&] { return Envelope{.st1 = stepId, .st3 = tutorialName}; });
}

JsonObject EventLog::GetItemStats(
    Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex) const {
    List<Ref<EquipmentPerkRef>> perks;
    for (const Ref<EquipmentPerkRef> perk : item->perks)
        if (perk->rarity->sortingOrder <= fusionLevelIndex) perks.Add(perk);
    if (item->perks == nullptr) perks = nullptr;
    JsonObject stats;
    stats.Set("rarity", fusionLevelIndex).Set("upgrade_level", upgradeLevelIndex);
    stats.Set("stats", parameters->GetItemStats(item, fusionLevelIndex, upgradeLevelIndex)).Set("perks", perks);
    return stats;
}

JsonObject EventLog::GetItemStats(EquipmentId item) const {
    const auto& rules = parameters->Get<EquipmentRules>();
    return GetItemStats(rules.GetItemRef(item), rules.GetFusionLevelIndex(item), rules.GetUpgradeLevelIndex(item));
}

String EventLog::GetItemGroupingKey(EquipmentId item) const {
    const auto& rules = parameters->Get<EquipmentRules>();
    return Format(
        "{0}_{1}_{2}", IdOf(rules.GetItemRef(item)), rules.GetFusionLevelIndex(item), rules.GetUpgradeLevelIndex(item));
}

List<std::pair<EquipmentId, int32_t>> EventLog::GroupItems(const List<EquipmentId>& items) const {
    Map<String, int32_t> positions;
    List<std::pair<EquipmentId, int32_t>> groups;
    for (const EquipmentId item : items) {
        const String key = GetItemGroupingKey(item);
        if (!positions.Contains(key)) {
            positions.Add(key, groups.Count());
            groups.Add({item, 0});
        }
        groups[positions.Get(key)].second++;
    }
    return groups;
}

String EventLog::GetItemAnalyticsId(Ref<EntityRef> item) {
    if (const auto drop = item.As<InventoryDropItemRef>()) return IdOf(drop->item);
    if (const auto equipment = item.As<EquipmentInventoryRef>()) return IdOf(equipment->itemRef);
    return IdOf(item);
}

String EventLog::GetItemAnalyticsCategory(Ref<EntityRef> item) {
    if (const auto weapon = item.As<WeaponRef>()) return GetItemAnalyticsCategory(weapon->weaponSkinRef);
    if (const auto skin = item.As<WeaponSkinRef>()) return IdOf(skin->groupRef->categoryRef);
    if (const auto reward = item.As<RareWeaponRewardRef>()) return GetItemAnalyticsCategory(reward->weaponSkinRef);
    if (const auto drop = item.As<InventoryDropItemRef>()) return GetItemAnalyticsCategory(drop->item);
    if (item.As<CurrencyRef>()) return "currency";
    if (const auto equipment = item.As<EquipmentItemRef>()) return IdOf(equipment->category);
    if (const auto equipment = item.As<EquipmentInventoryRef>()) return GetItemAnalyticsCategory(equipment->itemRef);
    if (item.As<HeroRef>()) return "hero";
    if (item.As<HeroPartRef>()) return "hero_parts";
    if (item.As<PerkRewardRef>()) return "perk_weapon";
    if (const auto token = item.As<PersistentTokenItemRef>()) return IdOf(token->tokenRef);
    return TypeOf(*item).name;
}

} // namespace Kvd::Analytics
