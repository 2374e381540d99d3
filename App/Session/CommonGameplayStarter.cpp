#include "Session/CommonGameplayStarter.h"

#include "Armory/ArmoryModel.h"
#include "Armory/ArmoryPresetsRules.h"
#include "GameFlow/GameFlowModel.h"
#include "Heroes/HeroesRules.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Regions/RegionsRules.h"
#include "Session/GameplayStarterCommonMethods.h"
#include "Session/OfflineGameplayStarter.h"

namespace Kvd::Meta {

Async<> CommonGameplayStarter::Start(
    GameplayState::Part part, Ref<RegionRef> region, int64_t seed, std::shared_ptr<GameplayState> savedRun) const {
    const auto runner = _scope->Resolve<OfflineGameplayStarter>();
    // Whatever can refuse the start comes before the payment.
    runner->ThrowIfStarted();
    const auto options = std::make_shared<::Gameplay::GameplayOptions>(CreateOptions(part, region, seed));

    const auto gameFlow = _scope->Resolve<GameFlowModel>();
    const bool isNewRun = !savedRun;
    const InventoryItemsPrice& price =
        gameFlow->rules.GetStartPrice(isNewRun, region->gameplayType == GameplayType::Tutorial);
    Async<> payment = gameFlow->StartGameplay(region, isNewRun);
    Inventory::Reference::InventoryItems spent;
    for (const InventoryItemCountPair& pair : price.GetItems()) spent.Set(pair.item, pair.count);
    if (!spent.IsEmpty())
        _scope->Resolve<PlayRules>()
            ->analytics->StartEcoTransaction(EcoSource::StartGameplay)
            ->LogItemsSpent(spent, options->runId);
    return runner->Start(options, std::move(savedRun), std::move(payment), _lifetime.Token());
}

::Gameplay::GameplayOptions CommonGameplayStarter::CreateOptions(
    GameplayState::Part part, Ref<RegionRef> region, int64_t seed) const {
    using namespace GameplayStarterCommonMethods;
    PlayRules& rules = *_scope->Resolve<PlayRules>();
    const auto& regions = rules.Get<RegionsRules>();
    const auto& heroes = rules.Get<HeroesRules>();
    const auto& gameFlow = rules.Get<GameFlowRules>();
    const auto armory = _scope->Resolve<ArmoryModel>();
    const Ref<GameplayCommonRef> common = rules.configRef.gameplayCommonRef;

    ::Gameplay::GameplayOptions options;
    options.runId = GenerateRunId();
    options.gameplaySeed = seed;
    options.part = part;
    options.gameplayType = region->gameplayType;
    options.regionRef = region;
    options.roomRefs = region->rooms.Clone();
    options.mapRefs = GetMapRefs(region);
    options.scenarioRefs = regions.GetScenarios(region, seed, common->canUseScenarioMultipleTimes);
    options.regionProgress = regions.GetRoomsProgress(region);
    options.startingXP = rules.Get<PlayerLevelRules>().GetExp();
    options.mutators = region->mutators.Clone();
    options.roomItemsDrops = region->roomItemsDrops.Clone();
    options.gameplayCoeffs = CalculateGameplayCoeffs(region, rules);
    options.elementalDamageTagRef = region->GetDefaultElementalDamageTagRef();

    options.heroInfo = GetHeroInfo(rules);
    options.playerInfo = GetPlayerInfo(rules);
    options.equipmentData = gameFlow.GenerateEquipmentData();
    options.equipmentInfos =
        GetEquipmentItemInfos(rules, *_scope->Resolve<Features::Gameplay::BlendShapes::Runtime::BlendShapesProvider>());
    options.weaponsData = {
        armory->equippedSidearmVariant(), armory->rules.GetGameplayData(options.elementalDamageTagRef)};
    TryToOverrideWeaponsData(region->mutators, options.weaponsData);
    options.isAutoEquipWeapons = rules.Get<ArmoryPresetsRules>().IsAutoPresetEnabled();
    options.skills = heroes.GetSkillRefs(heroes.GetEquippedHero()).Clone();
    options.availableAbilities = gameFlow.GetAvailableAbilities();
    options.allAbilitiesRef = common->allAbilitiesForAds;
    options.rerollAbilitiesLimit = region->rerollAbilitiesLimit;
    options.reviveData = {region->orderN >= common->reviveAvailableFromRegion, common->reviveCommon,
        common->reviveSuper, common->reviveForAds, common->reviveForSubscription};
    return options;
}

} // namespace Kvd::Meta
