/*
 * Collects the facts that events attach about the player, the store and the device, and shapes
 * them into numbers, texts and JSON. Environment, device and test group are fixed at construction,
 * while nearly everything else is read afresh on each call. Player data is reached through the
 * rules, which SetPlayRules attaches and Dispose detaches; outside that span rules() throws, and
 * with it the queries built on Get. The clock, the settings, the HUD model and the static data
 * come from the scope instead, so queries that use nothing else work without rules.
 */
#include "Analytics/GameAnalyticsParams.h"

#include "Advertising/AdShowRules.h"
#include "Armory/ArmoryRules.h"
#include "Challenge/ChallengeRules.h"
#include "Current/GameState.h"
#include "Environment/RuntimeGameProperties.h"
#include "Equipment/EquipmentRules.h"
#include "Heroes/HeroesRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "PersistentToken/PersistentTokenRules.h"
#include "Platform/Information.h"
#include "Platform/Networking.h"
#include "PlayerAnalytics/PlayerAnalyticsRules.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Quests/QuestRules.h"
#include "Records/AfkRewards.h"
#include "Records/ExchangeEvents.h"
#include "Records/Weapons.h"
#include "Regions/RegionsRules.h"
#include "Render/SystemInfo.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Screens/HudCustomization/HudCustomizationModel.h"
#include "Settings/PersistentSettings.h"
#include "Store/StoreCatalogRules.h"
#include "Store/StoreRules.h"
#include "Store/StoreUIModel.h"
#include "Subscriptions/SubscriptionRules.h"
#include "Talents/HeroTalentsRules.h"
#include "Talents/PlayerTalentsRules.h"
#include "Text/AnyText.h"
#include "TimeMetrics/TimeMetricsRules.h"
#include "Trials/TrialsRules.h"

namespace Kvd::Analytics {

using Params = GameAnalyticsParams;

namespace {

// Returns the last segment of the backend's URL. A query or a login in the URL could be secret, and is left out.
String EnvironmentName(std::string_view url) {
    // The prefix covers both http and https. Other text, including an empty one, gets the fixed
    // name.
    if (!url.starts_with("http")) return "NO_DEV";
    url = url.substr(0, url.find_first_of("?#"));
    if (url.ends_with('/')) url.remove_suffix(1);
    return url.substr(url.find_last_of("/@") + 1);
}

// The order of the four parts and the '#' between them are the format itself, so a change here
// makes known devices look like new ones in the data.
String DescribeDevice(const SystemInfo& system) {
    return Format("{0}#{1}#{2}#{3}", system.deviceModel, system.processorType, system.gpuName, system.processorCount);
}

// Works for player and hero talents alike, since both rules offer the same two calls. It returns a
// maximum and not a count: with orders 1, 2 and 5 purchased the result is 5. No purchase gives 0.
int32_t HighestPurchasedOrder(const auto& rules, const auto& talents) {
    int32_t highest = 0;
    for (const auto talent : talents)
        if (rules.IsTalentPurchased(talent)) highest = std::max(highest, rules.GetTalentRef(talent)->sortingOrder);
    return highest;
}

// Set returns a reference to the temporary object, so std::move lets the result take over its
// contents before the temporary dies. The time of day is dropped from the end.
JsonObject DescribeEnd(DateTime end, const String& state) {
    return std::move(JsonObject().Set("end_dt", Format("{0:yyyy-MM-dd}", end)).Set("state", state));
}

} // namespace

// The initialisers read the parameter and not _scope, because the public strings are declared
// before _scope in the class and it is not yet initialised when they are built.
Params::GameAnalyticsParams(OwnScope scope)
    : env(EnvironmentName(scope->Resolve<RuntimeGameProperties>()->baseUrl.View())),
      deviceInfo(DescribeDevice(SystemInfo::Current())), testGroup(*scope->Resolve<String>("referenceId")),
      _scope(scope) {}

// Stores just the address, so the rules must stay alive until they are replaced or Dispose clears
// the pointer.
void Params::SetPlayRules(PlayRules& playRules) {
    _playRules = &playRules;
    // Must follow the assignment above, because totalTimeInGame goes through rules() and would
    // throw. The value is taken once: attaching other rules later, even after Dispose, keeps the
    // first one.
    if (!_tigValue) _tigValue = totalTimeInGame() / TimeSpan::Second;
}

// Get<T> passes through here, so this one check turns a query made too early or after Dispose into
// an exception instead of a null dereference.
PlayRules& Params::rules() const {
    if (!_playRules) throw InvalidOperationException("The analytics have no rules.");
    return *_playRules;
}

DateTime Params::creationTime() const { return rules().gameState->creationTime; }
int64_t Params::timeStartSession() const { return Get<TimeMetricsRules>().GetLastSessionStartTime().UnixSeconds(); }
TimeSpan Params::totalTimeInGame() const { return Get<TimeMetricsRules>().GetTotalTimeInGame(); }

// Needs both sources: the clock from the scope and the session start from the rules. A part of a
// second is dropped, so 90.9 seconds count as 90.
int64_t Params::sessionDuration() const {
    const DateTime now = _scope->Resolve<ITimeContext>()->utcTime();
    return (now - Get<TimeMetricsRules>().GetLastSessionStartTime()) / TimeSpan::Second;
}

// Lower-casing covers the keys as well as the values, so the text holds "aimassistance" and a
// search for "aimAssistance" would miss it.
String Params::settings() const {
    const auto settings = _scope->Resolve<Ibo::UI::Root::IPersistentSettings>();
    return Format("music:{0};music:{0};sfx:{1};voiceover:{2};sensitivity:{3};aimAssistance:{4};fps:{5};"
                  "qualitySettingsPreset:{6};defaultQualitySettings:{7};hud:{8}",
        settings->music().value(), settings->sound().value(), settings->voiceover().value(),
        settings->sensitivity().value(), settings->aimAssistance().value(), settings->fps().value(),
        settings->currentQualityPresetNameRaw(), settings->isDefaultQuality().value(), hudState())
        .ToLower();
}

int32_t Params::hudState() const {
    return _scope->Resolve<Features::Gameplay::HudCustomization::IHudCustomizationModel>()->isDefaultLayout() ? 0 : 1;
}

int64_t Params::freeDiskSpace() {
    try {
        return Jub::Platform::Information::GetFileSystemFreeSize();
    } catch (const std::exception&) {
        // -1 keeps a failed query apart from a full disk, which is 0, and spares the event that
        // asked for the value from the exception.
        return -1;
    }
}

String Params::networkConnectionType() {
    using Status = Jub::Platform::InternetConnectionStatus;
    // Read once, so that both comparisons below see the same status even if the connection changes
    // meanwhile. Whatever is neither WiFi nor WWAN counts as offline.
    const Status status = Jub::Platform::Networking::connectionStatus();
    return status == Status::WiFi ? "Wi-Fi" : status == Status::WWAN ? "mobile" : "offline";
}

// Converts thousandths to hundredths, dropping the rest: 4,990 becomes 499.
int64_t Params::totalSpendMoneyHundredth() const { return Get<StoreRules>().GetTotalIapPaymentMils() / 10; }
int32_t Params::itemEquipReminderDialogStatus() const {
    return Get<PlayerAnalyticsRules>().GetItemEquipMetaDialogState();
}
int32_t Params::metaBanner() const { return Get<PlayerAnalyticsRules>().GetMetaBannerState(); }
String Params::lastRunId() const { return Get<PlayerAnalyticsRules>().GetLastRunId(); }
// The rules count levels from 0 and events from 1.
int32_t Params::playerLevel() const { return Get<PlayerLevelRules>().GetLevelIndex() + 1; }
int32_t Params::power() const { return Get<EquipmentRules>().GetOutfitSummary().gearScore(); }

// Merges subscriptions and persistent tokens into one object keyed by their static ids, with the
// same end and state fields, so a reader need not know which kind an entry is.
JsonObject Params::subs() const {
    JsonObject all;
    const auto& subscriptions = Get<SubscriptionRules>();
    for (const SubscriptionId id : subscriptions.GetActiveSubscriptionIds())
        all.Set(IdOf(subscriptions.GetSubscriptionRef(id)),
            DescribeEnd(subscriptions.GetExpireTime(id), TextOf(subscriptions.GetStatus(id))));
    const auto& tokens = Get<PersistentTokenRules>();
    // This list also holds inactive tokens, hence the check, which is also why the state can be a
    // constant. An infinite token reports the largest date and its expiry is not asked for.
    for (const PersistentTokenId id : tokens.GetAllTokenIds())
        if (tokens.IsActive(id))
            all.Set(IdOf(tokens.GetTokenRef(id)),
                DescribeEnd(tokens.IsInfinite(id) ? DateTime::Max : tokens.GetExpireTime(id), "Active"));
    return all;
}

// Builds a flat list such as "gold:120;gems:0;", where each pair ends with a semicolon. Currencies
// with a quantity of 0 stay in; heroes without a part are left out.
String Params::GetPlayerCurrencies() const {
    std::string text;
    for (const Ref<CurrencyRef> currency : rules().reference->GetAll<CurrencyRef>())
        text += Format("{0}:{1};", IdOf(currency), Get<CurrencyRules>().GetQuantity(currency)).View();
    const auto& heroes = Get<HeroesRules>();
    for (const HeroId hero : heroes.GetAllHeroes())
        if (const Ref<HeroPartRef> part = heroes.GetHeroPart(hero))
            text += Format("{0}:{1};", IdOf(part), heroes.GetPartsAmount(part)).View();
    return text;
}

int32_t Params::GetPlayerTalentsProgress() const {
    return HighestPurchasedOrder(Get<PlayerTalentsRules>(), Get<PlayerTalentsRules>().GetAllPlayerTalents());
}

JsonObject Params::GetProgressStats() const {
    const auto& regions = Get<RegionsRules>();
    String campaign = "";
    // There is no early exit, so the last unlocked region in campaign order wins. A region counts
    // only if its act is unlocked too: with A and B open in act one and C open in a locked act
    // two, the result is B.
    for (const Ref<CampaignActRef> act : regions.GetOrderedCampaignActs())
        for (const Ref<RegionRef> region : act->regions)
            if (regions.IsUnlocked(act) && regions.IsUnlocked(region)) campaign = IdOf(region);
    // Just the first active challenge and the first active horde event are reported. The IsEmpty
    // checks below guard the access to element 0 and give an empty text instead.
    const auto challenges = Get<ChallengeRules>().GetActiveChallenges();
    const auto hordes = Get<HordeEventRules>().GetActiveEvents();
    JsonObject stats;
    stats.Set("Campaign", campaign).Set("Trials", GetTrialsRegion(false));
    stats.Set(GetWeeklyTrialsName(), GetTrialsRegion(true));
    stats.Set("Challenge",
        challenges.IsEmpty() ? "" : IdOf(Get<ChallengeRules>().GetRegionForCurrentDifficulty(challenges[0])));
    stats.Set(
        "HordeEvent", hordes.IsEmpty() ? "" : IdOf(Get<HordeEventRules>().GetMostDifficultRegionStarted(hordes[0])));
    return stats;
}

String Params::GetTrialsRegion(bool isWeekly) const {
    const auto& trials = Get<TrialsRules>();
    for (const TrialsChapterId chapter : trials.GetActiveChapters()) {
        // The first active chapter of the wanted kind that is not locked decides the result; later
        // ones are not looked at.
        if (trials.IsWeeklyChapter(chapter) != isWeekly || trials.IsChapterLocked(chapter)) continue;
        // Sector indices start at 0, so the number of passed sectors is the index of the next one.
        // With 3 of 10 passed the position is 3, the fourth sector; with 10 of 10 the minimum
        // holds it at 9, the last.
        const int32_t position =
            std::min(trials.GetPassedSectorCount(chapter), trials.GetTotalSectorCount(chapter) - 1);
        for (const TrialsSectorId sector : trials.GetSectors(chapter))
            if (trials.GetSectorIndex(sector) == position) return IdOf(trials.GetRegion(sector));
        // An absent text means that an open chapter has no sector at that position, for example
        // when its total is 0 and the position is -1. The empty text below means that there is no
        // open chapter.
        return nullptr;
    }
    return "";
}

Map<String, int32_t> Params::GetQuestProgress() const {
    const auto& quests = Get<QuestRules>();
    Map<String, int32_t> percents;
    for (const QuestId quest : quests.GetQuests()) {
        const auto [current, target] = quests.GetQuestProgress(quest);
        // A target below 1 gives 0 and avoids a division by zero. The casts keep the fraction, so
        // 3 of 8 is 37.5 before the conversion, where integer division would give 0. Nothing here
        // caps the value at 100: 12 of 8 is 150.
        percents.Set(IdOf(quests.GetQuestRef(quest)),
            target < 1 ? 0 : ToIntegerLimited<int32_t>(static_cast<float>(current) / static_cast<float>(target) * 100));
    }
    return percents;
}

// Several equipped items can share a set, so Contains keeps each set to one entry, in the order of
// the first item that has it. Items without a set are skipped before the set is used.
List<Ref<EquipmentSetRef>> Params::activeSets() const {
    const auto& equipment = Get<EquipmentRules>();
    List<Ref<EquipmentSetRef>> sets;
    for (const EquipmentId item : equipment.GetEquippedItems())
        if (const auto set = equipment.GetItemRef(item)->equipmentSetRef;
            set && !sets.Contains(set) && equipment.IsSetActive(set))
            sets.Add(set);
    return sets;
}

// The levels are arguments and are not read from the player's item, so a caller can ask for the
// stats before and after an upgrade. The keys are the stat names from the configuration, so
// renaming them there renames them in the events.
JsonObject Params::GetItemStats(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex) const {
    const auto types = rules().configRef.equipmentConfig->statTypesRef;
    JsonObject stats;
    for (const auto type : {types->attack, types->attackPercent, types->health, types->healthPercent})
        stats.Set(type->analyticsStatName,
            Get<EquipmentRules>().GetStatValue(item, fusionLevelIndex, upgradeLevelIndex, type));
    return stats;
}

// Lists unlocked perks only. Rarity is reported from 0, so a skin with three stars has rarity 2.
JsonObject Params::GetWeaponSkinStats(WeaponSkinId skin) const {
    const auto& armory = Get<ArmoryRules>();
    List<Ref<WeaponPerkRef>> perks;
    for (const auto perk : armory.GetWeaponPerks(skin))
        if (armory.isPerkUnlocked(perk)) perks.Add(armory.GetWeaponPerkRef(perk));
    return std::move(
        JsonObject().Set("rarity", armory.GetSkinRarity(skin)->rarityStars - 1).Set("active_perks", perks));
}

// Evolution and level are shifted to count from 1. The value under "legendary_talents" is the
// highest purchased sorting order, not a number of talents.
JsonObject Params::GetHeroProgress(HeroId hero) const {
    const auto& heroes = Get<HeroesRules>();
    const auto& talents = Get<HeroTalentsRules>();
    JsonObject progress;
    progress.Set("hero_id", heroes.GetHeroRef(hero));
    progress.Set("legendary_talents", HighestPurchasedOrder(talents, talents.GetAllHeroTalents(hero)));
    progress.Set("hero_evolution", heroes.GetEvolutionIndex(hero) + 1)
        .Set("hero_level", heroes.GetLevelIndex(hero) + 1);
    return progress;
}

// The configuration holds refs while the caller has an id, so each boost is translated through the
// catalogue before the comparison.
bool Params::IsAfkBoost(StoreProductId product) const {
    return std::ranges::any_of(rules().configRef.afkRewardConfigRef->boostProductRefs,
        [&](auto boost) { return Get<StoreCatalogRules>().GetStoreProductIdByRef(boost) == product; });
}

// Names where goods come from. The order of the checks is the priority: an AFK boost comes first
// whatever its price, then an exchange event that owns the category, then the sink. A product sold
// for real money in such a category has the source Exchange_Event but the sink Iap.
EcoSource Params::GetEcoSource(StoreProductId product) const {
    if (IsAfkBoost(product)) return EcoSource::AfkReward;
    const auto record = Get<StoreCatalogRules>().GetProductRef(product);
    if (!record || !record->categoryRef) return GetEcoSink(product);
    for (const Ref<ExchangeEventRef> event : rules().reference->GetAll<ExchangeEventRef>())
        if (event->offersCategoryRef == record->categoryRef) return EcoSource::Exchange_Event;
    const EcoSource sink = GetEcoSink(product);
    const bool isBox = record->categoryRef->category == StoreCategory::MysteryBoxes;
    // A mystery box replaces just the plain Store result. A box paid with currency is MysteryBox,
    // while one paid by watching an advert stays Ad.
    return sink == EcoSource::Store && isBox ? EcoSource::MysteryBox : sink;
}

// Names how the player pays, so the price is checked before the category: a queue box with an IAP
// price is Iap, not Event_Chest. A product missing from the catalogue counts as Store. It must not
// call GetEcoSource, which falls back on it.
EcoSource Params::GetEcoSink(StoreProductId product) const {
    if (IsAfkBoost(product)) return EcoSource::AfkReward;
    const auto record = Get<StoreCatalogRules>().GetProductRef(product);
    if (!record) return EcoSource::Store;
    const auto price = StoreCatalogRules::GetPrice(record);
    if (price.As<IapPriceRef>()) return EcoSource::Iap;
    if (price.As<AdsPriceRef>()) return EcoSource::Ad;
    const StoreCategory category = record->categoryRef ? record->categoryRef->category : StoreCategory::None;
    if (category == StoreCategory::QueueBoxes) return EcoSource::Event_Chest;
    return category == StoreCategory::ExchangeEvent ? EcoSource::Exchange_Event : EcoSource::Store;
}

String Params::GetChainOffersChainId(Ref<StoreChainCatalogRef> chain) { return "chain_" + IdOf(chain); }

String Params::GetChainOffersSource(Ref<StoreProductRef> product) {
    const auto chain = product ? product->catalogRef.As<StoreChainCatalogRef>() : nullptr;
    // The position counts from 1, so the third product of a chain with the id "x" gives
    // "chain_x_3".
    return chain ? Format("{0}_{1}", GetChainOffersChainId(chain), chain->products.IndexOf(product) + 1) : nullptr;
}

// Looks in the scope's static data and not in the rules, so it also works before SetPlayRules. An
// empty id is answered without a search.
Ref<StoreProductRef> Params::FindProduct(const WeakRef<StoreProductRef>& product) const {
    if (product.GetId().IsNullOrEmpty()) return nullptr;
    return _scope->Resolve<IReference>()->Find<StoreProductRef>(EntityRefId(product.GetId()));
}

bool Params::IsProductAvailable(Ref<StoreProductRef> product) const {
    return Get<StoreCatalogRules>().GetAvailableProductId(product).has_value();
}

bool Params::GetOfferwallSource(Ref<StoreProductRef> product, String& placement, String& source) const {
    // Returns before the two outputs are touched, so on false they keep what the caller had in
    // them.
    if (!product || !product->price.As<OfferwallPriceRef>()) return false;
    // The origin is the store's current UI state and not a property of the product, so the same
    // product can get another placement when the call is made later.
    const StoreBuyOriginAnalytics origin = _scope->Resolve<IStoreUIModel>()->buyOrigin();
    if (origin == StoreBuyOriginAnalytics::Popup)
        placement = "event_popup";
    else if (origin == StoreBuyOriginAnalytics::Landing)
        placement = "main_screen";
    else
        placement = product->categoryRef->category == StoreCategory::Currency ? "bank" : "store";
    // The id is added when the visual's count is 2 or more: "bank" then becomes "bank_" and the
    // id, while a count of 1 or no visual leaves the bare placement.
    source = product->visualRef && product->visualRef->count >= 2 ? placement + "_" + IdOf(product) : placement;
    return true;
}

Ref<PersistentTokenRef> Params::TryGetNoAdsPremium() const {
    return Get<AdShowRules>().IsSkipEnabled() ? Get<AdShowRules>().GetSkipModeTokenRef() : nullptr;
}

// An event may end during one of its runs.
static bool IsOfActiveEvent(std::optional<HordeEventDifficultyId> difficulty, const HordeEventRules& rules) {
    // The optional is tested first, as eventId may be read only when a difficulty is present. Both
    // functions below rely on this to report 0 once the event has ended.
    return difficulty && rules.GetActiveEvents().Contains(difficulty->eventId);
}

int64_t Params::GetHordeEventEnergy(std::optional<HordeEventDifficultyId> difficulty) const {
    if (!IsOfActiveEvent(difficulty, Get<HordeEventRules>())) return 0;
    // The price serves to find the currency, and the result is what the player holds of it: with a
    // price of 5 and a balance of 42 the result is 42. The first currency ends the search, and
    // other kinds of item are passed over.
    for (const auto& [item, count] : Get<HordeEventRules>().GetGameplayStartPrice(*difficulty).items)
        if (const auto currency = item.As<CurrencyRef>()) return Get<CurrencyRules>().GetQuantity(currency);
    return 0;
}

int32_t Params::GetHordeEventScore(
    const GameResultForPlayerPayload& result, std::optional<HordeEventDifficultyId> difficulty) const {
    const auto& rules = Get<HordeEventRules>();
    return IsOfActiveEvent(difficulty, rules) ? rules.CalculatePointsFromGameResult(result, *difficulty) : 0;
}

Ref<SchedulePeriodRef> Params::GetHordeEventPeriodRef(Ref<HordeEventRef> event) const {
    // The period is looked up by the event's activation time and not by the current time, so a
    // late call still gets the period in which the event was activated.
    return ScheduleRules::GetPeriodRef(*event->scheduleRef, Get<HordeEventRules>().GetEventActivationTime(event));
}

} // namespace Kvd::Analytics
