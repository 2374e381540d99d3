#pragma once
#include "Analytics/AnalyticsJson.h"
#include "DI/OwnScope.h"
#include "Rules/PlayRules.h"
#include "Rules/Runs/GameResult.h"

namespace Kvd::Analytics {

// What events report about the player, his state and the device. It changes nothing. Queries that need the rules throw
// unless `isReady`.
class GameAnalyticsParams final : public IDisposable {
public:
    explicit GameAnalyticsParams(OwnScope scope);
    void SetPlayRules(PlayRules& playRules);
    void Dispose() override { _playRules = nullptr; }
    bool isReady() const { return _playRules; }

    PlayRules& rules() const;
    template<class T> const T& Get() const { return rules().Get<T>(); }

    // Times, in seconds; dates since the Unix epoch.
    DateTime creationTime() const;
    int64_t installationsTime() const { return creationTime().UnixSeconds(); }
    int64_t timeStartSession() const;
    int64_t sessionDuration() const;
    // The total time in the game when the rules were first attached.
    int64_t tigValue() const { return _tigValue.value_or(0); }
    TimeSpan totalTimeInGame() const;

    // The device and the settings.
    const String env, deviceInfo, testGroup;
    String settings() const;
    int32_t hudState() const;
    // Returns bytes, or -1.
    static int64_t freeDiskSpace();
    static String networkConnectionType();

    // The player.
    int64_t totalSpendMoneyHundredth() const;
    int32_t itemEquipReminderDialogStatus() const;
    int32_t metaBanner() const;
    String lastRunId() const;
    int32_t playerLevel() const;
    int32_t power() const;
    JsonObject subs() const;
    String GetPlayerCurrencies() const;
    int32_t GetPlayerTalentsProgress() const;
    JsonObject GetProgressStats() const;
    Map<String, int32_t> GetQuestProgress() const;
    static String GetWeeklyTrialsName() { return "WeeklyTrials"; }

    // Equipment, weapons and heroes.
    List<Ref<EquipmentSetRef>> activeSets() const;
    JsonObject GetItemStats(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex) const;
    JsonObject GetWeaponSkinStats(WeaponSkinId skin) const;
    JsonObject GetHeroProgress(HeroId hero) const;

    // The store.
    EcoSource GetEcoSource(StoreProductId product) const;
    EcoSource GetEcoSink(StoreProductId product) const;
    static String GetChainOffersChainId(Ref<StoreChainCatalogRef> chain);
    // Returns an absent text for a product outside a chain.
    static String GetChainOffersSource(Ref<StoreProductRef> product);
    // Returns none for a product that the static data lacks.
    Ref<StoreProductRef> FindProduct(const WeakRef<StoreProductRef>& product) const;
    bool IsProductAvailable(Ref<StoreProductRef> product) const;
    // Returns false for a product whose price is not the offerwall.
    bool GetOfferwallSource(Ref<StoreProductRef> product, String& placement, String& source) const;
    // Returns the token that lets the player skip adverts, or none.
    Ref<PersistentTokenRef> TryGetNoAdsPremium() const;

    // Horde events. Without a difficulty, both numbers are 0.
    int64_t GetHordeEventEnergy(std::optional<HordeEventDifficultyId> difficulty) const;
    int32_t GetHordeEventScore(
        const GameResultForPlayerPayload& result, std::optional<HordeEventDifficultyId> difficulty) const;
    Ref<SchedulePeriodRef> GetHordeEventPeriodRef(Ref<HordeEventRef> event) const;

    GameplayType lastStartedGameplayType{};

private:
    String GetTrialsRegion(bool isWeekly) const;
    bool IsAfkBoost(StoreProductId product) const;

    const OwnScope _scope;
    PlayRules* _playRules = nullptr;
    std::optional<int64_t> _tigValue;
};

} // namespace Kvd::Analytics
