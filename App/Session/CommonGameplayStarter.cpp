#include "Session/CommonGameplayStarter.h"

#include "GameFlow/GameFlowModel.h"
#include "Records/Campaign.h"
#include "Records/GameConfig.h"
#include "Regions/RegionsRules.h"

namespace Kvd::Meta {

static ReviveData CreateReviveData(Ref<RegionRef> region, Ref<GameplayCommonRef> common) {
    return {CommonGameplayStarter::ReviveIsAvailableForRegion(region, common), common->reviveCommon,
        common->reviveSuper, common->reviveForAds, common->reviveForSubscription};
}

bool CommonGameplayStarter::ReviveIsAvailableForRegion(Ref<RegionRef> region, Ref<GameplayCommonRef> common) {
    return region->orderN >= common->reviveAvailableFromRegion;
}

Async<> CommonGameplayStarter::Start(Part part, Ref<RegionRef> region, int64_t randomSeed, SavedRun savedRun) const {
    const Ref<GameplayCommonRef> common = Rules().configRef.gameplayCommonRef;
    Options options =
        CreateOptions(region, randomSeed, {part, region->gameplayType, region->GetDefaultElementalDamageTagRef(), {}});
    options.allAbilitiesRef = common->allAbilitiesForAds;
    options.rerollAbilitiesLimit = region->rerollAbilitiesLimit;
    options.rewardForWin = Rules().Get<RegionsRules>().GetRewards(region).Clone();
    options.reviveData = CreateReviveData(region, common);

    const auto gameFlow = _scope->Resolve<GameFlowModel>();
    const bool isNewRun = !savedRun;
    const auto& price = gameFlow->rules.GetStartPrice(isNewRun, region->gameplayType == GameplayType::Tutorial);
    return Launch(std::move(options), std::move(savedRun), price.GetItems(),
        [&] { return gameFlow->StartGameplay(region, isNewRun); });
}

} // namespace Kvd::Meta
