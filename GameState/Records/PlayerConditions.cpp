#include "Records/PlayerConditions.h"

#include "Types/Describe.h"

namespace Portable::Reference {

DESCRIBE(Platform, VALUES(Unknown, Android, Ios, Mac, Win))

DESCRIBE(AudienceConditionRef, BASE(ConditionRef) FIELDS(audiencePercent))
DESCRIBE(PlatformConditionRef, BASE(ConditionRef) FIELDS(platform))
DESCRIBE(AveragePaymentConditionRef, BASE(ComparisonConditionRef) FIELDS(averagePayment))
DESCRIBE(SpendCurrencyConditionRef, BASE(ComparisonConditionRef) FIELDS(count, currencyRef))
DESCRIBE(GameplayCountConditionRef, BASE(ConditionRef) FIELDS(count, includeAbandoned))
DESCRIBE(GameplayRunCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, countType))
DESCRIBE(GameplayTypeRunCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, countType, gameplayType))

} // namespace Portable::Reference

namespace Features::Conditions::Specific::Scripts::Reference {

DESCRIBE(LocaleConditionRef, BASE(ConditionRef) FIELDS(localesExclude, localesInclude))
DESCRIBE(GeoIpLocationConditionRef, BASE(ConditionRef) FIELDS(locationsExclude, locationsInclude))

} // namespace Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Features::Conditions::Specific::Scripts::Reference {

DESCRIBE(DeviceNameConditionRef, BASE(ConditionRef) FIELDS(deviceNameList, metIfNotInList))

} // namespace Kvd::Features::Conditions::Specific::Scripts::Reference

namespace Kvd::Conditions::Reference {

DESCRIBE(PartnerConditionRef, BASE(ConditionRef) FIELDS(partners))
DESCRIBE(AdMediatorConditionRef, BASE(ConditionRef) FIELDS(adMediatorRefs))
DESCRIBE(TotalPaymentConditionRef, BASE(ComparisonConditionRef) FIELDS(totalPayment))
DESCRIBE(CurrencyCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, currencyRef))
DESCRIBE(StoreTotalPurchaseCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, productRef))
DESCRIBE(StoreProductGroupKeyPurchaseCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, groupRef))
DESCRIBE(StoreProductAvailableConditionRef, BASE(ConditionRef) FIELDS(notDisabledOnly, productRef))
DESCRIBE(GameplayRoomsPassedConditionRef, BASE(ComparisonConditionRef) FIELDS(roomsPassed))
DESCRIBE(PlayerLevelConditionRef, BASE(ComparisonConditionRef) FIELDS(levelIndex))
DESCRIBE(GearScoreConditionRef, BASE(ComparisonConditionRef) FIELDS(gearScore))
DESCRIBE(EquippedHeroLevelConditionRef, BASE(ComparisonConditionRef) FIELDS(levelIndex))
DESCRIBE(HeroUnlockedConditionRef, BASE(ConditionRef) FIELDS(heroRef))
DESCRIBE(HeroLevelIndexConditionRef, BASE(ComparisonConditionRef) FIELDS(heroRef, levelIndex))
DESCRIBE(HeroEvolutionIndexConditionRef, BASE(ComparisonConditionRef) FIELDS(evolutionIndex, heroRef))
DESCRIBE(HeroPartsCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, heroPartRef))
DESCRIBE(EquipmentCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, itemRef))
DESCRIBE(EquipmentMaxLevelConditionRef, BASE(ComparisonConditionRef) FIELDS(itemRef, maxLevel))
DESCRIBE(EquipmentWithRarityCountConditionRef, BASE(ComparisonConditionRef) FIELDS(count, itemRef, rarityRef))
DESCRIBE(ItemEquippedConditionRef, BASE(ConditionRef) FIELDS(itemRef, rarityRef))
DESCRIBE(WeaponSkinUnlockedConditionRef, BASE(ConditionRef) FIELDS(weaponRarityRef, weaponSkinRef))
DESCRIBE(WeaponPerkUnlockedConditionRef, BASE(ConditionRef) FIELDS(weaponPerkRef, weaponSkinRef))
DESCRIBE(CanPurchaseTalentsConditionRef, BASE(ComparisonConditionRef) FIELDS(count, talentsType))

} // namespace Kvd::Conditions::Reference

namespace Kvd::Features::Reference {

DESCRIBE(ScoreConditionRef, BASE(ComparisonConditionRef) FIELDS(score))

} // namespace Kvd::Features::Reference
