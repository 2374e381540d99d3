#include "Analytics/LevelAnalytics.h"

#include "Analytics/EcoTransaction.h"
#include "Analytics/MetaAnalytics.h"
#include "Core/RunData/AnalyticGameplayStats.h"
#include "Core/RunData/EcsEvents.h"
#include "QualitySettings/PerformanceAnalytics.h"
#include "Records/Abilities.h"
#include "Records/Armory.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Records/Campaign.h"
#include "Records/Challenges.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Equipment.h"
#include "Records/GameplayConfig.h"
#include "Records/Heroes.h"
#include "Records/Projectiles.h"
#include "Records/Rooms.h"
#include "Records/Scenarios.h"
#include "Records/Skills.h"
#include "Records/Weapons.h"
#include "Rooms/Generator/HumanReadableSeed.h"
#include "Text/AnyText.h"
#include "Types/Describe.h"

namespace Gameplay {
DESCRIBED(GameplayTutorialElementalStep)
DESCRIBE(GameplayTutorialElementalStep, VALUES(EDGameplayTutorialStart, EDGameplayWaitComplete, EDGameplayDrop,
                                            EDGameplayPick, EDGameplayKill, EDGameplayTutorialFinish))
} // namespace Gameplay

namespace Kvd::Analytics {

namespace {

JsonObject LevelNumbers(const List<Ref<AbilityLevelRef>>& levels) {
    JsonObject numbers;
    for (const auto level : levels) numbers.Set(IdOf(level->ability), Fyr::Meta::MetaAnalytics::LevelNumber(level));
    return numbers;
}

String DescribeDamageReceived(const Map<::Gameplay::DamageDescriptor, float>& received) {
    List<JsonObject> entries;
    for (const auto& [source, damage] : received) {
        JsonObject entry;
        entry.Set("botPrototypeRef", source.botPrototype).Set("botAttackRef", source.botAttack);
        entry.Set("damageZoneRef", source.damageSourceRef.As<DamageZoneRef>());
        entry.Set("shield", source.botElementalTagRef).Set("damage", damage);
        entries.Add(std::move(entry));
    }
    return JsonObject::Encode(entries);
}

// The service expects the ids of the sources without quotes, so this is not JSON.
String DescribeDamageDone(const ::Gameplay::DamageBySource& done) {
    String text = "";
    for (const auto& [source, targets] : done) {
        List<String> entries;
        for (const auto& [target, sum] : targets)
            entries.Add(
                Format("{{{0}:[{1},{2},{3}]}}", target, sum.entities.Count(), sum.damageSum, sum.elementalDamageSum));
        text = text + (text.IsNullOrEmpty() ? "" : ",") + IdOf(source) + ":" + JsonObject::Encode(entries);
    }
    return "{" + text + "}";
}

List<JsonObject> DescribeMedkits(const List<MedkitUsageAnalyticsData>& medkits) {
    if (medkits == nullptr) return nullptr;
    List<JsonObject> entries;
    for (const MedkitUsageAnalyticsData& use : medkits) {
        JsonObject entry;
        entry.Set("medkit_name", use.medkit_name).Set("pick_num", use.pick_num).Set("current_hp", use.current_hp);
        entries.Add(std::move(entry));
    }
    return entries;
}

} // namespace

JsonObject LevelAnalytics::MatchInfo() const {
    JsonObject info;
    info.Set("region", _data.regionRef).Set("room", _data.isTutorial ? "tutorial_room" : IdOf(_data.roomRef));
    info.Set("seed", ::Features::Gameplay::LevelGenerator::Core::HumanReadableSeed::FromInt(_data.seed));
    info.Set("scenario", _data.scenarioRef).Set("run_number", _data.runNumber).Set("run_id", _data.runId);
    return info;
}

JsonObject LevelAnalytics::ModeInfo() const {
    const bool isWeekly = _data.gameplayType == GameplayType::Trials && _data.isTrialsWeeklyChapter;
    JsonObject info = MatchInfo();
    info.Set("game_mode", isWeekly ? GameAnalyticsParams::GetWeeklyTrialsName() : TextOf(_data.gameplayType));
    info.Set("act", _data.regionRef->actRef);
    return info;
}

String LevelAnalytics::ElementName() const {
    return _data.elementalDamageTagRef ? IdOf(_data.elementalDamageTagRef) : "none";
}

String LevelAnalytics::GameStart() const {
    JsonObject info = ModeInfo();
    info.Set("mutators", _data.mutatorsUsed).Set("mastery_level", _data.playerMasteryLevel).Set("hp", _data.health);
    info.Set("health", _data.maxHealth).Set("attack", _data.attack).Set("powerMin", _data.powerMin);
    info.Set("equipment_sets", _log->parameters->activeSets()).Set("element_name", ElementName());
    info.Set("preset_id", _data.presetId);
    info.Set("event_energy", _log->parameters->GetHordeEventEnergy(_data.hordeEventDifficulty));
    if (_data.gameplayType == GameplayType::Campaign) info.Set("run_number_in_region", _data.runNumberInRegion);
    return info.Text();
}

String LevelAnalytics::GameFinish(const GameplayResult* result) const {
    JsonObject info = ModeInfo();
    info.Set("mastery_level", _data.playerMasteryLevel).Set("hp", _data.health).Set("revives", _data.revives);
    info.Set("room_duration", _data.duration).Set("powerMin", _data.powerMin);
    info.SetIfPresent("dropped_wpn", _data.droppedWeapon).SetIfPresent("picked_wpn", _data.pickedWeapon);
    info.SetIfPresent("offered_wpn", _data.offeredWeapon).SetIfPresent("current_wpn", IdOf(_data.currentWeapon));
    info.Set("attack", _data.attack).Set("ammo_initial", _data.ammoByTypeInitial);
    info.Set("ammo_used", _data.ammoByTypeUsed).Set("ammo_picked", _data.ammoByTypePicked);
    info.Set("ammo_remained", _data.ammoByTypeRemain)
        .SetIfPresent("medkit_picked", DescribeMedkits(_data.medkitPicked));
    info.Set("health", _data.maxHealth).SetIfPresent("hero_skills_usage", _data.heroSkillsUsed);
    info.Set("equipped_sets", _log->parameters->activeSets()).Set("element_name", ElementName());
    info.Set("preset_id", _data.presetId);
    info.Set("event_scores",
        result ? _log->parameters->GetHordeEventScore(result->resultRecords[0], _data.hordeEventDifficulty) : 0);
    return info.Text();
}

void LevelAnalytics::LogGameStarted() {
    _log->LogEvent("game_start", [&] { return Envelope{_data.runId, GameStart()}; });
}

void LevelAnalytics::LogGameFinished(const String& reason, const GameplayResult* result,
    const String& killerBotPrototypeRefId, const String& killerBotAttackRefId, const String& killerDamageZoneId) {
    _log->LogEvent("game_finish", [&] {
        JsonObject end;
        end.Set("reason", reason).SetIfPresent("botPrototypeRef", killerBotPrototypeRefId);
        end.SetIfPresent("botAttackRefId", killerBotAttackRefId).SetIfPresent("damageZoneId", killerDamageZoneId);
        return Envelope{_data.runId, GameFinish(result), end.Text(), Abilities()};
    });
}

void LevelAnalytics::LogLevelEntered() {
    _log->LogEvent("level_enter", [&] { return Envelope{_data.runId, GameStart(), Abilities()}; });
}

void LevelAnalytics::LogCharacterPositionHeartBeatEvent(Vector3 position, bool isAlive) {
    if (!_logHeartBeats) return;
    _log->LogEvent("hb_loc", FieldGroups::Main, [&] {
        return Envelope{.st1 = MatchInfo().Text(),
            .st3 = Format("{0}, {1}, {2}", position.x, position.y, position.z),
            .v = ToText(isAlive)};
    });
}

void LevelAnalytics::LogGameplayTutorialElementalStepStarted(::Gameplay::GameplayTutorialElementalStep step) {
    _log->LogTutorialEvent("ed_gameplay", TextOf(step));
}

void LevelAnalytics::LogItemsReceived(const InventoryRewards& items) {
    const String source = _data.gameplayType == GameplayType::HordeEvent ? "HordeEvent" : _data.runId;
    EcoTransaction(_log, EcoSource::Gameplay, "").LogItemsReceived(items.AsDictionary(), source);
}

void LevelAnalytics::LogAbilitiesLevelsSelected(const ::Gameplay::SelectAbilityDialogResult& result) {
    _log->LogEvent("ability_pick", [&] {
        JsonObject selected = LevelNumbers(result.selected);
        if (result.rerollUsed) selected.Set("reroll", "video");
        return Envelope{_data.runId, GameStart(), LevelNumbers(result.offered).Text(), Abilities(), selected.Text()};
    });
}

void LevelAnalytics::LogDamageStatistics(const ::Gameplay::DamageStatsDescriptor& statistics) {
    _log->LogEvent("dmg_stats", [&] {
        return Envelope{_data.runId, GameFinish(nullptr), DescribeDamageReceived(statistics.damageReceived),
            DescribeDamageDone(statistics.damageDoneBySource)};
    });
}

void LevelAnalytics::LogGameplayPerformance(
    const QualitySettings::PerformanceAnalytics::FrametimeSamplingReport& report) {
    Map<String, String> values;
    QualitySettings::PerformanceAnalytics::PushAnalyticsReport(values, report);
    JSON::NodeMap extra;
    extra.Set("level_data", MatchInfo().Text());
    _log->LogTechStuff("GAME_STATS", std::move(values), std::move(extra));
}

void LevelAnalytics::LogWeaponPresetEdit() {
    _log->LogEvent("weapon_preset_edit", [&] {
        JsonObject weapons;
        for (const auto& [skin, weapon] : _data.equippedWeapons)
            weapons.Set(IdOf(skin), JsonObject().Set("perks", weapon.perks).Set("rarityRef", weapon.rarityRef));
        return Envelope{.st1 = _data.presetId,
            .st3 = JsonOf(_data.presetId, JsonObject().Set("active", true).Set("weap", weapons))};
    });
}

} // namespace Kvd::Analytics
