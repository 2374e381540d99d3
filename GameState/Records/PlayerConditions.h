#pragma once
#include "Records/Conditions.h"
#include "Reference/Expressions.h"

namespace Portable::Reference {

enum class Platform : int32_t { Unknown, Android, Ios, Mac, Win };

struct AudienceConditionRef : ConditionRef {
    int32_t audiencePercent = 0;
};

struct PlatformConditionRef : ConditionRef {
    Platform platform{};
};

struct AveragePaymentConditionRef : ComparisonConditionRef {
    int32_t averagePayment = 0;
};

struct SpendCurrencyConditionRef : ComparisonConditionRef {
    StringExpression count;
    Ref<CurrencyRef> currencyRef;
};

struct GameplayCountConditionRef : ConditionRef {
    StringExpression count;
    bool includeAbandoned = false;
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
    List<String> localesInclude;
};

struct GeoIpLocationConditionRef : ConditionRef {
    List<String> locationsExclude;
    List<String> locationsInclude;
};

} // namespace Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Features::Conditions::Specific::Scripts::Reference {

struct DeviceNameConditionRef : ConditionRef {
    List<String> deviceNameList;
    bool metIfNotInList = false;
};

} // namespace Kvd::Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Conditions::Reference {

struct PartnerConditionRef : ConditionRef {
    List<Partner> partners;
};

struct AdMediatorConditionRef : ConditionRef {
    List<Ref<AdMediatorRef>> adMediatorRefs;
};

struct TotalPaymentConditionRef : ComparisonConditionRef {
    int32_t totalPayment = 0;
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
    bool notDisabledOnly = false;
    Ref<StoreProductRef> productRef;
};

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

struct EquipmentMaxLevelConditionRef : ComparisonConditionRef {
    Ref<EquipmentItemRef> itemRef;
    int32_t maxLevel = 0;
};

struct EquipmentWithRarityCountConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    Ref<EquipmentItemRef> itemRef;
    Ref<EquipmentRarityGroupRef> rarityRef;
};

struct ItemEquippedConditionRef : ConditionRef {
    Ref<EquipmentItemRef> itemRef;
    Ref<EquipmentRarityGroupRef> rarityRef;
};

struct WeaponSkinUnlockedConditionRef : ConditionRef {
    Ref<WeaponRarityRef> weaponRarityRef;
    Ref<WeaponSkinRef> weaponSkinRef;
};

struct WeaponPerkUnlockedConditionRef : ConditionRef {
    Ref<WeaponPerkRef> weaponPerkRef;
    Ref<WeaponSkinRef> weaponSkinRef;
};

struct CanPurchaseTalentsConditionRef : ComparisonConditionRef {
    int32_t count = 0;
    TalentsType talentsType{};
};

} // namespace Kvd::Conditions::Reference

namespace Kvd::Features::Reference {

struct ScoreConditionRef : ComparisonConditionRef {
    int32_t score = 0;
};

} // namespace Kvd::Features::Reference
