#include "Session/RunStarter.h"

#include "Armory/ArmoryModel.h"
#include "Armory/ArmoryPresetsRules.h"
#include "Core/RunData/RunDataManager.h"
#include "GameFlow/GameFlowRules.h"
#include "Heroes/HeroesRules.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/GameConfig.h"
#include "Records/Tutorials.h"
#include "Records/Weapons.h"
#include "Regions/RegionsRules.h"
#include "Run/GameplayRegistrator.h"
#include "Session/GameplaySave.h"
#include "Session/GameplayStarterCommonMethods.h"
#include "Session/OfflineGameplayStarter.h"

namespace Kvd::Meta {

// The automatic choice may replace the equipped sidearm with another skin of its group. The run then starts with that
// skin, since it knows the perks of the chosen skins only.
static WeaponsData GetWeaponsData(const ArmoryModel& armory, Ref<ElementalDamageTagRef> element) {
    WeaponsData weapons{armory.equippedSidearmVariant(), armory.rules.GetGameplayData(element)};
    for (const auto& [skin, data] : weapons.weaponGameplayDatas)
        if (skin->groupRef == weapons.sidearmRef->weaponSkinRef->groupRef)
            weapons.sidearmRef = ArmoryRules::GetWeaponRefBySkinAndRarity(skin, data.rarityRef);
    return weapons;
}

RunStarter::Options RunStarter::CreateOptions(Ref<RegionRef> region, int64_t seed, const Mode& mode) const {
    using namespace GameplayStarterCommonMethods;
    PlayRules& rules = Rules();
    const auto& regions = rules.Get<RegionsRules>();
    const auto& heroes = rules.Get<HeroesRules>();
    const auto& gameFlow = rules.Get<GameFlowRules>();
    const auto armory = _scope->Resolve<ArmoryModel>();

    Options options;
    options.runId = GenerateRunId();
    options.gameplaySeed = seed;
    options.part = mode.part;
    const auto& tutorialSteps = rules.reference->GetAll<GameplayTutorialStepRef>();
    if (mode.part == ::Gameplay::GameplayState::Part::Tutorial && !tutorialSteps.IsEmpty())
        options.tutorialGameplayRef = tutorialSteps[0];
    options.gameplayType = mode.type;
    options.regionRef = region;
    options.roomRefs = region->rooms.Clone();
    options.mapRefs = GetMapRefs(region);
    options.scenarioRefs =
        regions.GetScenarios(region, seed, rules.configRef.gameplayCommonRef->canUseScenarioMultipleTimes);
    options.regionProgress = regions.GetRoomsProgress(region);
    options.startingXP = rules.Get<PlayerLevelRules>().GetExp();
    options.mutators = ConcatMutators(region->mutators, mode.mutators);
    options.roomItemsDrops = region->roomItemsDrops.Clone();
    options.gameplayCoeffs = CalculateGameplayCoeffs(region, rules);
    options.elementalDamageTagRef = mode.element;

    options.heroInfo = GetHeroInfo(rules);
    options.playerInfo = GetPlayerInfo(rules);
    options.equipmentData = gameFlow.GenerateEquipmentData();
    options.equipmentInfos =
        GetEquipmentItemInfos(rules, *_scope->Resolve<Features::Gameplay::BlendShapes::Runtime::BlendShapesProvider>());
    options.weaponsData = GetWeaponsData(*armory, mode.element);
    TryToOverrideWeaponsData(options.mutators, options.weaponsData);
    options.isAutoEquipWeapons = rules.Get<ArmoryPresetsRules>().IsAutoPresetEnabled();
    options.skills = heroes.GetSkillRefs(heroes.GetEquippedHero()).Clone();
    options.availableAbilities = gameFlow.GetAvailableAbilities();
    return options;
}

Async<> RunStarter::Launch(Options options, SavedRun savedRun, const List<InventoryItemCountPair>& spent,
    const std::function<Async<>()>& pay) const {
    const auto runner = _scope->Resolve<OfflineGameplayStarter>();
    const auto save = _scope->Resolve<GameplaySave>();
    PlayRules& rules = Rules();
    runner->ThrowIfStarted();
    // The run is saved before it is paid for, so that no kill can take the price and lose the run.
    if (!savedRun) {
        const ::Gameplay::RunDataManager run(
            options, *rules.reference, ::Gameplay::GameplayRegistrator::CreateRunDrop(options.gameplaySeed));
        save->SaveBeforePayment(run, rules.Get<RegionsRules>().GetTotalRunCount());
    }
    Async<> payment = [&] {
        try {
            return pay();
        } catch (...) {
            if (!savedRun) save->Clear();
            throw;
        }
    }();

    Inventory::Reference::InventoryItems items;
    for (const InventoryItemCountPair& pair : spent) items.Set(pair.item, pair.count);
    if (!items.IsEmpty())
        rules.analytics->StartEcoTransaction(EcoSource::StartGameplay)->LogItemsSpent(items, options.runId);
    return runner->Start(
        std::make_shared<Options>(std::move(options)), std::move(savedRun), std::move(payment), _lifetime.Token());
}

} // namespace Kvd::Meta
