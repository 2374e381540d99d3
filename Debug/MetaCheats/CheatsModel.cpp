#include "MetaCheats/CheatsModel.h"

#include "Records/Armory.h"
#include "Records/Currencies.h"
#include "Records/Equipment.h"
#include "Records/Features.h"
#include "Records/GameConfig.h"
#include "Records/Heroes.h"
#include "Records/Player.h"
#include "Regions/RegionsRules.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"

namespace Kvd::Features::Meta::Cheats {

const MetaFeature<CheatsRules, CheatsModel> cheatsFeature;

bool CheatsRules::CanGive(Ref<InventoryRef> item) {
    return item.As<CurrencyRef>() || item.As<PlayerExpRef>() || item.As<EquipmentInventoryRef>() ||
           item.As<HeroRef>() || item.As<HeroPartRef>() || item.As<WeaponSkinRef>();
}

void CheatsRules::Cheat_GiveItem(Ref<InventoryRef> item, int64_t count) {
    if (!CanGive(item)) throw InvalidOperationException("This kind of item can't be given.");
    const bool isCounted = item.As<CurrencyRef>() || item.As<PlayerExpRef>() || item.As<HeroPartRef>();
    const int64_t most = isCounted ? 1'000'000 : 100;
    if (count < 1 || count > most) throw InvalidOperationException(Format("The count must be from 1 to {0}.", most));
    _rules.inventory.Give(InventoryRewards(item, count));
}

void CheatsRules::Cheat_CompleteRegion() {
    auto& regions = _rules.Get<RegionsRules>();
    const Ref<RegionRef> region = regions.GetCurrentCampaignRegionRef();
    if (regions.IsComplete(region)) throw InvalidOperationException("The campaign is complete.");
    regions.RecordProgress(region, region->rooms.Count(), GameResultStatus::Win);
}

void CheatsRules::Cheat_UnlockFeatures() {
    for (const Ref<LockableFeatureConfigRef> feature : _rules.configRef.featuresBlockerConfigRef->cheatUnlockable)
        _rules.Get<FeaturesBlockerRules>().Unlock(feature);
}

} // namespace Kvd::Features::Meta::Cheats
