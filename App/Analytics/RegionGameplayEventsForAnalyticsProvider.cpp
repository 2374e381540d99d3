#include "Analytics/RegionGameplayEventsForAnalyticsProvider.h"

#include "Analytics/MetaAnalytics.h"
#include "Core/GameplayScopeEntry.h"
#include "Hud/Tutorial/HUDTutorial.h"
#include "QualitySettings/PerformanceAnalytics.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"
#include "Records/Weapons.h"
#include "Text/AnyText.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::Gameplay {

using namespace ::Gameplay;
using Provider = RegionGameplayEventsForAnalyticsProvider;
namespace PerformanceAnalytics = QualitySettings::PerformanceAnalytics;

namespace {

constexpr const char* SamplerName = "gameplay_sampler";

const GameplayScopeEntry runAnalyticsRegistration([](Jub::DI::IScopeConfiguration& scope) { scope.Bind<Provider>(); });

// Records of one type of ammunition are added up.
Map<String, int32_t> ByAmmoType(const AnalyticGameplayStats::AmmoByType& counts) {
    Map<String, int32_t> byType;
    for (const auto& [ammo, count] : counts) byType.GetOrAdd(TextOf(ammo->ammoType)) += count;
    return byType;
}

const char* ReasonText(RoomEndReasonTypes endReason) {
    switch (endReason) {
    case RoomEndReasonTypes::Lose: return "killed";
    case RoomEndReasonTypes::Passed: return "win";
    case RoomEndReasonTypes::UserExit: return "quit";
    case RoomEndReasonTypes::ExitFromTowerSave: return "tower_save";
    case RoomEndReasonTypes::HardEnrage: return "hard_enrage";
    case RoomEndReasonTypes::TimeIsUp: return "time_up";
    default: throw ArgumentOutOfRangeException("endReason");
    }
}

String KillerId(Ref<EntityRef> record) { return record ? ToText(record->id) : String(nullptr); }

} // namespace

RegionGameplayEvents Provider::GetEvents(int32_t runNumber, int32_t runNumberInRegion, const EquipmentData& equipment) {
    _runNumber = runNumber;
    _runNumberInRegion = runNumberInRegion;
    _attack = equipment.outfitSummary.attackTotal;

    RegionGameplayEvents events;
    // The room before may have ended without its exit, as the tutorial's does, or with a run that was broken off.
    events.onLevelLoadingStarted = [] { PerformanceAnalytics::EndFrametimeSampling(SamplerName); };
    events.onGameStarted = [this] { OnGameStarted(); };
    events.onLevelEntered = [this] {
        PerformanceAnalytics::BeginFrametimeSampling(SamplerName);
        if (_run->roomIndex != 0 || _run->part != GameplayState::Part::Tutorial) Level()->LogLevelEntered();
    };
    events.onLevelCleared = [this] {
        const auto level = Level();
        LogPerformance(*level);
        level->LogGameFinished("clear", nullptr, nullptr, nullptr, nullptr);
    };
    events.onGameFinished = std::bind_front(&Provider::OnGameFinished, this);
    events.onCharacterLocationHeartbeat = [this](Vector3 position, bool isAlive) {
        Level()->LogCharacterPositionHeartBeatEvent(position, isAlive);
    };
    events.onTutorialCommonStepStarted = std::bind_front(&Provider::OnTutorialStep, this);
    events.onGameplayTutorialElementalStepStarted = [this](GameplayTutorialElementalStep step) {
        Level()->LogGameplayTutorialElementalStepStarted(step);
    };
    events.onAbilityLevelSelected = [this](const auto& result) { Level()->LogAbilitiesLevelsSelected(result); };
    events.onReportDamageStatistics = [this](const auto& statistics) { Level()->LogDamageStatistics(statistics); };
    return events;
}

void Provider::OnGameStarted() const {
    PerformanceAnalytics::Init(1024, 50, true);
    const auto level = Level();
    level->LogWeaponPresetEdit();
    level->LogGameStarted();
    _analytics->SetGameplayType(_run->gameplayType);
}

void Provider::OnGameFinished(RoomEndReasonTypes reason, const GameplayResult& result) const {
    const auto level = Level();
    level->LogGameFinished(ReasonText(reason), &result, KillerId(_run->mainCharacterKillerBotPrototypeRef),
        KillerId(_run->mainCharacterKillerBotAttackRef), KillerId(_run->mainCharacterKillerDamageZoneRef));
    LogPerformance(*level);
}

void Provider::OnTutorialStep(GameplayTutorialCommonStep finished, GameplayTutorialCommonStep started) const {
    if (started == GameplayTutorialCommonStep::TUTORIAL_COMPLETE) _analytics->LogGameplayTutorialComplete();
    Level()->LogGameplayTutorialCommonStepStarted(TextOf(finished).ToLower().Replace("tutorial_", ""));
}

void Provider::LogPerformance(ILevelAnalytics& level) {
    if (const auto report = PerformanceAnalytics::EndFrametimeSampling(SamplerName))
        level.LogGameplayPerformance(*report);
}

std::shared_ptr<ILevelAnalytics> Provider::Level() const {
    AnalyticsLevelData data = Fyr::Meta::MetaAnalytics::Snapshot(*_run);
    AddRoomStats(data);
    data.playerMasteryLevel = _run->currentMasteryLevel();
    data.runNumber = _runNumber;
    data.runNumberInRegion = _runNumberInRegion;
    data.attack = _attack;
    data.gameplayType = _options->gameplayType;
    data.isTutorial = _run->part == GameplayState::Part::Tutorial;
    data.mutatorsUsed.AddRange(_options->mutators);
    if (data.gameplayType == GameplayType::Challenge) {
        data.challengeDifficulty = _options->challengeDifficulty;
        data.challengeId = _options->challengeId;
    }
    if (data.gameplayType == GameplayType::HordeEvent) data.hordeEventDifficulty = _options->hordeEventDifficultyId;
    data.isTrialsWeeklyChapter = _options->isTrialsWeeklyChapter;
    data.presetId = _options->isAutoEquipWeapons ? "autoequip" : "armory";
    for (const auto& [skin, weapon] : _options->weaponsData.weaponGameplayDatas)
        data.equippedWeapons.Set(skin, {weapon.perks.Clone(), weapon.rarityRef});
    return _analytics->StartLevelAnalytics(std::move(data));
}

void Provider::AddRoomStats(AnalyticsLevelData& data) const {
    data.health = _stats->health;
    data.maxHealth = _stats->maxHealth;
    data.ammoByTypeUsed = ByAmmoType(_stats->ammoByTypeUsed);
    data.ammoByTypeRemain = ByAmmoType(_stats->ammoByTypeRemain);
    data.ammoByTypeInitial = ByAmmoType(_stats->ammoByTypeInitial);
    data.ammoByTypePicked = ByAmmoType(_stats->ammoByTypePicked);
    data.medkitPicked = List<Analytics::MedkitUsageAnalyticsData>();
    for (const MedkitUsageDescriptor& use : _run->medkitUsageStatistics)
        data.medkitPicked.Add(
            {use.medKitItemRef, use.index + 1, ToIntegerLimited<int32_t>(RoundToEven(use.characterHp))});
    data.heroSkillsUsed = _stats->heroSkillsUsed.Clone();
    data.duration = _stats->duration;
    data.droppedWeapon = _stats->droppedWeapon.Clone();
    data.pickedWeapon = _stats->pickedWeapon.Clone();
    data.offeredWeapon = _stats->offeredWeapon.Clone();
    data.currentWeapon = _stats->currentWeapon;
}

} // namespace Kvd::Ibo::Gameplay
