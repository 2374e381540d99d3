#include "MatchCheats/InfoTexts.h"

#include "Combat/Buffs/Filters.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/IMind.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/ICalculatedData.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Records/Abilities.h"
#include "Records/BotAttacks.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Inventory.h"
#include "Records/Maps.h"
#include "Records/Modifiers.h"
#include "Records/Rooms.h"
#include "Records/Scenarios.h"
#include "Records/Weapons.h"
#include "Rooms/Director/Scenario.h"
#include "Rooms/Generator/HumanReadableSeed.h"
#include "Rooms/Level/MapAmbience.h"
#include "Rules/Drops/GameplayDrop.h"
#include "Shell/Common/AbbreviatedNumber.h"
#include "Text/Format.h"

namespace Tools::DebugOverlay {

using namespace Gameplay;

namespace {

template<class T> String JoinIds(const List<Ref<T>>& records, const String& separator) {
    List<String> ids;
    for (const Ref<T> record : records) ids.Add(record->id.id);
    return String::Join(separator, ids);
}

String JoinSorted(List<String> lines) {
    std::ranges::sort(lines);
    return String::Join("\n", lines);
}

// Sums a field over those buffs of a character that `fits` accepts.
template<class Buff> float SumBuffs(Contexts& contexts, GameEntity owner, float Buff::* field, auto fits) {
    float sum = 0;
    for (const ModifiersEntity buff : contexts.modifiers.GetGroup<AllOf<BuffComponent, Buff>>())
        if (buff.Get<BuffComponent>().sourceEntityCharacterId == owner.Get<EntityIdComponent>().id &&
            fits(buff.Get<Buff>()))
            sum += buff.Get<Buff>().*field;
    return sum;
}

} // namespace

String LevelInfo(Contexts& contexts) {
    const SingletonEntity match = contexts.singleton.uniqueEntity();
    const GameplayOptions& options = contexts.singleton.options();
    const RunDataManager& run = contexts.singleton.runData();
    const Ref<MapRef> map = GetCurrentMapRef(contexts.singleton);
    List<String> lines{Format("Time: {0:HH:mm:ss}", DateTime::ReadSystemClock().ToLocal()), "Config: " + map->id.id,
        Format("Gameplay seed: {0}", options.gameplaySeed)};
    if (match.Has<GeneratedLevelSeedComponent>()) {
        using Features::Gameplay::LevelGenerator::Core::HumanReadableSeed;
        lines.Add("Level seed: " + HumanReadableSeed::FromInt(match.Get<GeneratedLevelSeedComponent>().seed));
    }
    if (!options.snapshot.IsNullOrEmpty()) lines.Add("Snapshot: yes");
    const EnvironmentMode mode = match.Get<EnvironmentModeComponent>().mode;
    lines.Add("Scene: " + (map->sceneName.IsNullOrEmpty() ? GetSceneName(*map, mode) : map->sceneName));
    lines.Add(Format("Room: {0}", run.roomIndex + 1));
    lines.Add("Room: " + run.room()->id.id);
    if (match.Has<LevelDataComponent>())
        if (const auto& tiles = match.Get<LevelDataComponent>().tiles; !tiles.IsEmpty())
            lines.Add(Format("Size: {0} x {1}", tiles.Count(), tiles[0].Count()));
    lines.Add("Scenario: " + (run.scenarioRef ? run.scenarioRef->id.id : "none"));
    lines.Add(Format("Bots count: {0}", contexts.game.GetGroup<AllOf<BotComponent>, NoneOf<DeadComponent>>().Count()));
    lines.Add(Format("Player power: {0:f0}", contexts.singleton.services().calculatedData->GetPlayerPower()));
    return String::Join("\n", lines);
}

String DebugScenarioInfo(Contexts& contexts) {
    if (!contexts.game.Has<CurrentScenarioComponent>()) return "";
    const auto& scenario = contexts.game.Get<CurrentScenarioComponent>().scenario;
    return scenario ? Format("Distance: {0}%", ToIntegerLimited<int32_t>(scenario->distancePercentage())) : "";
}

String EnemyInfo(Contexts& contexts, GameEntity bot) {
    if (!bot.Has<BotComponent>() || !bot.Has<HealthComponent>()) return "";
    const AI::PveBotConfiguration& config = *bot.Get<BotComponent>().config;
    const HealthComponent& health = bot.Get<HealthComponent>();
    const ICalculatedData& coefs = *contexts.singleton.services().calculatedData;
    const auto& modifiers = config.botPrototypeRef->modifiers;
    return Format("<b>HP: {0}</b>\n", AbbreviatedNumber::Format(std::llrint(health.health))) +
           Format("HP Max: {0}, adaptive coef: {1}\n", health.maxHealth, coefs.GetAdaptiveHealthCoef()) +
           Format("Shield HP Max: {0}\n",
               bot.Has<ElementalShieldComponent>() ? bot.Get<ElementalShieldComponent>().maxHp : 0) +
           Format("Move Speed: {0}\nbotPrototypeId: {1}\n", config.moveSpeed, config.botPrototypeId().id) +
           Format("Attacks (adaptive coef: {0}): {1}", coefs.GetAdaptiveDamageCoef(),
               JoinIds(config.botPrototypeRef->attacks, ", ")) +
           (modifiers.IsEmpty() ? "" : "\nModifiers: " + JoinIds(modifiers, ", ")) +
           (bot.Has<BotMindComponent>() ? "\nMind" + bot.Get<BotMindComponent>().mind->GetDbgStr() : "");
}

String WeaponInfo(Contexts& contexts) {
    using Dealt = DamageDealtChangeBuffComponent;
    using Crit = WeaponCritChangeBuffComponent;
    const GameEntity hero = GetActiveCharacter(contexts.game);
    const GameEntity weapon = hero ? GetCurrentWeapon(contexts.game, hero) : nullptr;
    if (!weapon.Has<WeaponConfigComponent>()) return "";
    const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
    const Ref<DamageRef> damage = config.weaponRef->damageRef;
    const Ref<ElementalDamageRef> elemental = config.weaponRef->elementalDamageRef;

    const auto fits = [&](const Dealt& buff) {
        return buff.damageSourceRefs.IsEmpty() && IsDamageSourceTypeFit(buff.damageTags, damage->tags);
    };
    const auto isForEachShot = [](const Crit& buff) { return buff.shotAmountRequired <= 1; };
    const float maxDamage =
        damage->damage * contexts.singleton.options().equipmentData.outfitSummary.damageMultiplier();
    const float buffDamage = (maxDamage + SumBuffs(contexts, hero, &Dealt::damageIncrease, fits)) *
                             (SumBuffs(contexts, hero, &Dealt::damageIncreaseCoef, fits) + 1);
    const float critChance =
        SumBuffs(contexts, hero, &Crit::chanceCoef, isForEachShot) * 100 + config.GetValue(WeaponStats::critChance);
    const float critCoef =
        (SumBuffs(contexts, hero, &Crit::damageCoef, isForEachShot) + 1) * config.GetValue(WeaponStats::critDamageCoef);
    const float interval =
        weapon.Has<WeaponShotIntervalComponent>() ? weapon.Get<WeaponShotIntervalComponent>().value : 0;
    const float shootSpeed = config.charShootMoveSpeedMultiplier();
    const AmmoState& ammo = hero.Get<AmmoStatesComponent>().ammoStates[static_cast<int32_t>(config.ammoType())];

    return Format("Max Damage: {0}\nBuff Damage: {1}\nElemental Damage: {2}\n", maxDamage, buffDamage,
               elemental ? elemental->damage : 0) +
           Format("Crit Chance: {0}%\nCrit Coef: {1}\nShield Coef: {2}\n", critChance, critCoef,
               config.GetValue(WeaponStats::shieldCoef)) +
           Format("Weapon Speed Coef: {0}", config.charMoveSpeedMultiplier()) +
           (shootSpeed == 1 ? "" : Format(" | Weapon Shoot Speed Coef: {0}", shootSpeed)) +
           Format("\nMove Speed: {0}\n", hero.Get<CharacterMoveSpeedComponent>().currentMoveSpeed) +
           Format("RPM: {0}\nmaxAmount: {1}\n", interval == 0 ? 45 : 60 / interval, ammo.maxAmount) +
           "tags: " + JoinIds(damage->tags, " ") + (elemental ? " " + JoinIds(elemental->tags, " ") : "");
}

String AmmoInfo(Contexts& contexts) {
    const GameEntity hero = GetActiveCharacter(contexts.game);
    if (!hero.Has<AmmoStatesComponent>()) return "";
    List<String> lines;
    for (const AmmoState& ammo : hero.Get<AmmoStatesComponent>().ammoStates)
        if (ammo.ammoRef && ammo.amount) lines.Add(Format("{0}/{1}", *ammo.amount, ammo.maxAmount));
    return String::Join("\n", lines);
}

String AbilitiesInfo(Contexts& contexts) { return JoinIds(contexts.singleton.runData().ChosenAbilitiesLevels(), "\n"); }

String DropCountersInfo(Contexts& contexts, bool weaponUnlocks) {
    const auto& drop = contexts.singleton.runData().gameplayDrop;
    if (!drop) return "";
    List<String> lines;
    for (const auto& [counter, state] : drop->GetCounters()) {
        const bool isUsedUp = counter->activationCount >= 1 && state.activationCount >= counter->activationCount;
        const bool isUnlock =
            counter->parsedRewards.Count() == 1 && counter->parsedRewards[0].As<WeaponVariantDropItemRef>();
        if (!isUsedUp && isUnlock == weaponUnlocks)
            lines.Add(Format("{0}: n:{1} t:{2}", counter->id.id.Replace("counter_", ""), state.countToNextActivation,
                state.activationCount));
    }
    return JoinSorted(std::move(lines));
}

String SummaryDropInfo(Contexts& contexts) {
    const auto& drop = contexts.singleton.runData().gameplayDrop;
    if (!drop) return "";
    List<String> lines;
    for (const auto& [item, count] : drop->GetSummaryDrop()) {
        const auto inventory = item.As<InventoryDropItemRef>();
        lines.Add(Format("{0}: {1}", inventory ? inventory->item->id.id : item->id.id, count));
    }
    return JoinSorted(std::move(lines));
}

} // namespace Tools::DebugOverlay
