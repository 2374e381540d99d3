#pragma once
#include "Records/Conditions.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Store.h"
#include "Reference/Expressions.h"

namespace Portable::Reference {

enum class Platform : int32_t { Unknown, Android, Ios, Mac, Win };

// Met for a share of all players, always the same ones.
struct AudienceConditionRef : ConditionRef {
    int32_t audiencePercent = 0;
};

struct PlatformConditionRef : ConditionRef {
    Platform platform{};
};

struct AveragePaymentConditionRef : ComparisonConditionRef {
    int32_t averagePayment = 0; // in whole units of the currency
};

struct SpendCurrencyConditionRef : ComparisonConditionRef {
    StringExpression count;
    Ref<CurrencyRef> currencyRef;
};

// Met from this number of runs on.
struct GameplayCountConditionRef : ConditionRef {
    StringExpression count;
    bool includeAbandoned = false; // not used
};

struct GameplayRunCountConditionRef : ComparisonConditionRef {
    StringExpression count;
    RunCountType countType{};
};

struct GameplayTypeRunCountConditionRef : ComparisonConditionRef {
    StringExpression count;
    RunCountType countType{};
    GameplayType gameplayType{};
};

} // namespace Portable::Reference

namespace Features::Conditions::Specific::Scripts::Reference {

struct LocaleConditionRef : ConditionRef {
    List<String> localesExclude;
    List<String> localesInclude; // empty for all others
};

// Where the player is by his network.
struct GeoIpLocationConditionRef : ConditionRef {
    List<String> locationsExclude;
    List<String> locationsInclude; // empty for all others
};

} // namespace Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Features::Conditions::Specific::Scripts::Reference {

struct DeviceNameConditionRef : ConditionRef {
    List<String> deviceNameList;
    bool metIfNotInList = false;
};

} // namespace Kvd::Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Conditions::Reference {

// Where the game was obtained.
struct PartnerConditionRef : ConditionRef {
    List<Partner> partners;
};

struct AdMediatorConditionRef : ConditionRef {
    List<Ref<AdMediatorRef>> adMediatorRefs;
};

struct TotalPaymentConditionRef : ComparisonConditionRef {
    int32_t totalPayment = 0; // in thousandths of the currency
};

struct CurrencyCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<CurrencyRef> currencyRef;
};

struct StoreTotalPurchaseCountConditionRef : ComparisonConditionRef {
    StringExpression count;
    Ref<StoreProductRef> productRef;
};

struct StoreProductGroupKeyPurchaseCountConditionRef : ComparisonConditionRef {
    StringExpression count;
    Ref<StoreProductGroupRef> groupRef;
};

struct StoreProductAvailableConditionRef : ConditionRef {
    bool notDisabledOnly = false; // it must also be possible to buy it
    Ref<StoreProductRef> productRef;
};

// Rooms of the campaign.
struct GameplayRoomsPassedConditionRef : ComparisonConditionRef {
    int32_t roomsPassed = 0;
};

struct PlayerLevelConditionRef : ComparisonConditionRef {
    int32_t levelIndex = 0;
};

struct GearScoreConditionRef : ComparisonConditionRef {
    int32_t gearScore = 0;
};

struct EquippedHeroLevelConditionRef : ComparisonConditionRef {
    int32_t levelIndex = 0;
};

struct HeroUnlockedConditionRef : ConditionRef {
    Ref<HeroRef> heroRef;
};

struct HeroLevelIndexConditionRef : ComparisonConditionRef {
    Ref<HeroRef> heroRef;
    int32_t levelIndex = 0;
};

struct HeroEvolutionIndexConditionRef : ComparisonConditionRef {
    int32_t evolutionIndex = 0;
    Ref<HeroRef> heroRef;
};

struct HeroPartsCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<HeroPartRef> heroPartRef;
};

struct EquipmentCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<EquipmentItemRef> itemRef;
};

// The highest level among the pieces of this item.
struct EquipmentMaxLevelConditionRef : ComparisonConditionRef {
    Ref<EquipmentItemRef> itemRef;
    int32_t maxLevel = 0;
};

struct EquipmentWithRarityCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<EquipmentItemRef> itemRef;
    Ref<EquipmentRarityGroupRef> rarityRef;
};

// A piece of this item and rarity is worn.
struct ItemEquippedConditionRef : ConditionRef {
    Ref<EquipmentItemRef> itemRef;
    Ref<EquipmentRarityGroupRef> rarityRef;
};

struct WeaponSkinUnlockedConditionRef : ConditionRef {
    Ref<WeaponRarityRef> weaponRarityRef; // lowest rarity that counts
    Ref<WeaponSkinRef> weaponSkinRef;
};

struct WeaponPerkUnlockedConditionRef : ConditionRef {
    Ref<WeaponPerkRef> weaponPerkRef;
    Ref<WeaponSkinRef> weaponSkinRef;
};

// Talents that the player doesn't have yet.
struct CanPurchaseTalentsConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    TalentsType talentsType{};
};

} // namespace Kvd::Conditions::Reference

namespace Kvd::Features::Reference {

// A score that the caller passes in. Not used by the game.
struct ScoreConditionRef : ComparisonConditionRef {
    int32_t score = 0;
};

} // namespace Kvd::Features::Reference
