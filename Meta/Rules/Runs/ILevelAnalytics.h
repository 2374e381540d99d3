#pragma once
#include "Records/Forward/Events.h"
#include "Records/InventoryRewards.h"
#include "Rules/Runs/GameResult.h"
#include "Rules/Runs/Loadout.h"
#include "Types/Vector.h"

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-parameter"

namespace Gameplay {
enum class GameplayTutorialElementalStep : int32_t;
struct DamageStatsDescriptor;
struct SelectAbilityDialogResult;
} // namespace Gameplay

namespace Kvd::QualitySettings::PerformanceAnalytics {
struct FrametimeSamplingReport;
}

namespace Kvd::Analytics {

// One picked-up medkit. The field names are the keys in the event.
struct MedkitUsageAnalyticsData {
    Ref<MedKitItemRef> medkit_name;
    int32_t pick_num = 0; // from 1, within the room
    int32_t current_hp = 0;
};

// A snapshot of a run. Containers that are absent are left out of the events, or reported as null.
struct AnalyticsLevelData {
    String runId;
    Ref<RegionRef> regionRef;
    Ref<ElementalDamageTagRef> elementalDamageTagRef;
    Ref<RoomRef> roomRef;
    int32_t seed = 0;
    Ref<BaseScenarioRef> scenarioRef;
    int32_t playerMasteryLevel = 0, runNumber = 0, runNumberInRegion = 0, revives = 0;
    float health = 0, maxHealth = 0, attack = 0, powerMin = 0;
    Map<String, int32_t> ammoByTypeUsed = nullptr, ammoByTypeRemain = nullptr, ammoByTypeInitial = nullptr,
                         ammoByTypePicked = nullptr;
    List<MedkitUsageAnalyticsData> medkitPicked = nullptr;
    Map<Ref<SkillRef>, int32_t> heroSkillsUsed = nullptr;
    float duration = 0; // of the room, in seconds
    List<Ref<WeaponRef>> droppedWeapon = nullptr, pickedWeapon = nullptr, offeredWeapon = nullptr;
    Ref<WeaponRef> currentWeapon;
    Map<Ref<AbilityRef>, int32_t> abilitiesLevels; // from 1
    GameplayType gameplayType{};
    bool isTutorial = false;
    List<Ref<MutatorRef>> mutatorsUsed;
    std::optional<ChallengeDifficultyId> challengeDifficulty;
    std::optional<HordeEventDifficultyId> hordeEventDifficulty;
    std::optional<ChallengeId> challengeId;
    bool isTrialsWeeklyChapter = false;
    String presetId;
    Map<Ref<WeaponSkinRef>, WeaponGameplayData> equippedWeapons;
};

// Reports what happens in a room. This base class ignores it.
class ILevelAnalytics {
public:
    virtual ~ILevelAnalytics() = default;

    virtual void LogGameStarted() {}
    // The result and the killer's ids may be absent.
    virtual void LogGameFinished(const String& reason, const GameplayResult* result,
        const String& killerBotPrototypeRefId, const String& killerBotAttackRefId, const String& killerDamageZoneId) {}
    virtual void LogLevelEntered() {}
    virtual void LogCharacterPositionHeartBeatEvent(Vector3 position, bool isAlive) {}
    virtual void LogGameplayTutorialCommonStepStarted(const String& step) {}
    virtual void LogGameplayTutorialElementalStepStarted(::Gameplay::GameplayTutorialElementalStep step) {}
    virtual void LogItemsReceived(const InventoryRewards& items) {}
    virtual void LogAbilitiesLevelsSelected(const ::Gameplay::SelectAbilityDialogResult& result) {}
    virtual void LogDamageStatistics(const ::Gameplay::DamageStatsDescriptor& statistics) {}
    virtual void LogGameplayPerformance(const QualitySettings::PerformanceAnalytics::FrametimeSamplingReport& report) {}
    virtual void LogWeaponPresetEdit() {}
};

} // namespace Kvd::Analytics

#pragma clang diagnostic pop

using Kvd::Analytics::AnalyticsLevelData;
using Kvd::Analytics::ILevelAnalytics;
