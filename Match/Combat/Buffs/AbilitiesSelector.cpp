#include "Combat/Buffs/AbilitiesSelector.h"

#include "Core/Components/Singleton.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Records/Challenges.h"
#include "Records/Modifiers.h"
#include "Records/Rooms.h"
#include "Records/Scenarios.h"
#include "Rules/Numbers/RandomHelper.h"

namespace Kvd::Features::Gameplay::Abilities {

namespace {

using Levels = std::vector<Ref<AbilityLevelRef>>;

bool IsNextLevel(const AbilityLevelRef& level, const List<Ref<AbilityLevelRef>>& chosen) {
    const AbilityRef& ability = *level.ability;
    int32_t reached = 0;
    bool isOpen = ability.abilityWhiteList.IsEmpty();
    for (const Ref<AbilityLevelRef> known : chosen) {
        if (ability.abilityBlackList.Contains(known->ability)) return false;
        isOpen |= ability.abilityWhiteList.Contains(known->ability);
        if (known->ability == level.ability) reached = known->order;
    }
    return isOpen && level.order == reached + 1;
}

bool FitsSkills(const AbilityRef& ability, const List<Ref<SkillRef>>& skills) {
    return ability.requiredSkills.IsEmpty() ||
           std::ranges::any_of(skills, [&](Ref<SkillRef> skill) { return ability.requiredSkills.Contains(skill); });
}

bool IsUsedUp(const AbilityRef& ability, const Map<Ref<ModifierRef>, int32_t>& usage) {
    for (const Ref<AbilityLevelRef> level : ability.levels)
        for (const Ref<ModifierRef> modifier : level->modifiers)
            if (usage.Contains(modifier)) return true;
    return false;
}

// Can the run bring another level of mastery? The last room has none to give.
bool HasLevelUpsAhead(SingletonContext& singleton) {
    const RunDataManager& run = singleton.runData();
    int64_t mastery = 0;
    for (int32_t i = GetNextFight(singleton); i + 1 < run.roomRefs.Count(); i++)
        mastery += run.roomRefs[i]->masteryGainMax;
    return run.WillGetNewLevelFor(mastery);
}

int32_t CountGuestsAhead(SingletonContext& singleton) {
    const auto& scenarios = singleton.options().scenarioRefs;
    int32_t count = 0;
    for (int32_t i = GetNextFight(singleton); i < scenarios.Count(); i++) count += scenarios[i]->CountBots();
    return count;
}

// Will a room ahead have so many guests, not counting those whom a boss calls?
bool HasCrowdAhead(SingletonContext& singleton, float guests) {
    const auto& scenarios = singleton.options().scenarioRefs;
    int32_t room = GetNextFight(singleton);
    while (room < scenarios.Count() && static_cast<float>(scenarios[room]->CountBots()) < guests) room++;
    return room < scenarios.Count();
}

// Does a rule of the run give the hero or his guests such a buff?
bool HasRule(SingletonContext& singleton, BuffType type) {
    const auto gives = [type](Ref<ModifierRef> modifier) {
        return modifier->buffType == type || std::ranges::any_of(modifier->buffParamRefs, [type](Ref<EntityRef> given) {
            const auto assigned = given.As<ModifierRef>();
            return assigned && assigned->buffType == type;
        });
    };
    return std::ranges::any_of(singleton.options().mutators,
        [&](Ref<MutatorRef> mutator) { return mutator && std::ranges::any_of(mutator->modifiers, gives); });
}

// The first modifier is what the ability is about.
bool CanStillAct(SingletonContext& singleton, const AbilityLevelRef& level) {
    if (level.modifiers.IsEmpty()) return true;
    const ModifierRef& modifier = *level.modifiers[0];
    const RunDataManager& run = singleton.runData();
    switch (modifier.triggerEffectType) {
    case TriggerEffectType::LevelUp: return HasLevelUpsAhead(singleton);
    case TriggerEffectType::Kill: return HasCrowdAhead(singleton, modifier.triggerParam3); // counted in each room
    case TriggerEffectType::BotsAmount: return HasCrowdAhead(singleton, modifier.triggerParam1);
    default: break;
    }
    switch (modifier.buffType) {
    case BuffType::ElementalReductionMultiplierChange: return HasShieldsAhead(singleton);
    case BuffType::AmmoToBonusCurrency: return !HasRule(singleton, BuffType::StockAmmoOverride);
    case BuffType::SlowdownOnHit: return !HasRule(singleton, BuffType::SlowdownResistance);
    case BuffType::ArmorPointsChangeByKills: return CountGuestsAhead(singleton) >= modifier.buffParam3;
    case BuffType::Heal:
        return modifier.triggerEffectType != TriggerEffectType::OneTime || run.maxHealth - run.health >= 1;
    default: return true;
    }
}

// Draws a tag, then a level that has it.
Ref<AbilityLevelRef> ChooseAbilityLevel(const Levels& levels, const SlotTags& slot, IRandomGenerator& generator) {
    std::vector<Ref<AbilityTagRef>> tags;
    std::vector<float> tagWeights;
    for (const auto& [tag, weight] : slot) {
        tags.push_back(tag);
        tagWeights.push_back(weight);
    }
    while (!tags.empty()) {
        const auto index = static_cast<ptrdiff_t>(GetWeightedRandomIndex(tagWeights, generator));
        Levels tagged;
        std::vector<float> weights;
        for (const Ref<AbilityLevelRef> level : levels) {
            if (!level->tags.Contains(tags[index])) continue;
            tagged.push_back(level);
            weights.push_back(level->weight);
        }
        if (!tagged.empty()) return tagged[GetWeightedRandomIndex(weights, generator)];
        tags.erase(tags.begin() + index);
        tagWeights.erase(tagWeights.begin() + index);
    }
    return nullptr;
}

String DescribeCounts(const Map<Ref<AbilityCategoryRef>, int32_t>& counts) {
    String text = "";
    for (const auto& [category, count] : counts)
        text = text + (text == "" ? "" : ", ") + Format("{0}={1}", category ? String(category->id) : String(""), count);
    return text;
}

} // namespace

size_t GetWeightedRandomIndex(std::span<const float> weights, IRandomGenerator& generator) {
    if (weights.empty()) throw ArgumentException("List of weights must be not empty", "weights");
    if (std::ranges::min(weights) < 0) throw ArgumentException("Weights contains negative value", "weights");
    const float total = std::accumulate(weights.begin(), weights.end(), 0.f);
    if (!(total > 0)) return generator.Next(static_cast<int32_t>(weights.size()));
    float rest = total * generator.NextFloat();
    size_t last = 0; // rounding may leave a rest
    for (size_t i = 0; i < weights.size(); i++) {
        if (weights[i] == 0) continue;
        last = i;
        rest -= weights[i];
        if (rest <= 0) break;
    }
    return last;
}

List<Ref<AbilityLevelRef>> AbilitiesSelector::GetAbilities(std::span<const SlotTags* const> slots,
    const List<Ref<AbilityLevelRef>>& chosen, const List<Ref<AbilityLevelRef>>& declined,
    const List<Ref<SkillRef>>& skills, const Map<Ref<ModifierRef>, int32_t>& usage, int32_t categoryLimit,
    IRandomGenerator& generator) const {
    Levels candidates = _allLevels;
    std::erase_if(candidates, [&](Ref<AbilityLevelRef> level) {
        return !level->ability || !IsNextLevel(*level, chosen) || !FitsSkills(*level->ability, skills) ||
               IsUsedUp(*level->ability, usage);
    });
    Levels available = candidates;
    std::erase_if(available, [&](Ref<AbilityLevelRef> level) { return declined.Contains(level); });
    Map<Ref<AbilityCategoryRef>, int32_t> counts;
    List<Ref<AbilityLevelRef>> offer;
    for (size_t i = 0; i < slots.size(); i++) {
        Ref<AbilityLevelRef> level = ChooseAbilityLevel(available, *slots[i], generator);
        if (!level) {
            LOG(Warn,
                "There is no available abilities with proper categories, current limits : {0}; ignoring categories",
                DescribeCounts(counts));
            level = ChooseAbilityLevel(candidates, *slots[i], generator);
        }
        if (!level) {
            LOG(Error, "There are no available abilities for slot {0}", static_cast<int32_t>(i + 1));
            continue;
        }
        offer.Add(level);
        std::erase(candidates, level);
        const Ref<AbilityCategoryRef> category = level->ability->category;
        const bool isFull = ++counts.GetOrAdd(category) >= categoryLimit;
        std::erase_if(available, [&](Ref<AbilityLevelRef> other) {
            return other == level || (isFull && other->ability->category == category);
        });
    }
    return offer;
}

List<Ref<AbilityLevelRef>> GetAbilityOffer(SingletonContext& singleton, Ref<AbilityTagRef> tag) {
    using Seeds = Arithmetics::Rules::RandomHelper;
    const RunDataManager& run = singleton.runData();
    int64_t seed = Seeds::CombineSeed(run.gameplaySeed, run.roomIndex, run.rerollAbilitiesTimes);
    for (const Ref<AbilityLevelRef> level : run.ChosenAbilitiesLevels())
        seed = Seeds::CombineSeed(seed, int64_t{static_cast<int32_t>(String(level->id).Hash())});
    SystemRandomGenerator generator(static_cast<int32_t>(seed));

    std::vector<const SlotTags*> slots;
    for (const SlotTags* tags : {&run.room()->abilityTags1, &run.room()->abilityTags2, &run.room()->abilityTags3})
        if (!tags->IsEmpty()) slots.push_back(tags);
    const int32_t wanted = singleton.uniqueEntity().Get<MiscParamsComponent>().abilitiesToReturn;
    if (wanted < 0) throw ArgumentOutOfRangeException("abilitiesAmount");
    while (std::ssize(slots) > wanted) slots.erase(slots.begin() + generator.Next(static_cast<int32_t>(slots.size())));
    SlotTags onlyTag;
    if (tag) onlyTag.Add(tag, 1);
    if (tag) std::ranges::fill(slots, &onlyTag);

    // What could not act any more in this run isn't offered.
    Levels all;
    for (const Ref<AbilityLevelRef> level : singleton.services().reference->GetAll<AbilityLevelRef>()) {
        const Ref<AbilityRef> ability = level->ability;
        const bool isClosed =
            ability && ability->requiredRegion && !singleton.options().availableAbilities.Contains(ability->id);
        if (!isClosed && CanStillAct(singleton, *level)) all.push_back(level);
    }
    return AbilitiesSelector(std::move(all))
        .GetAbilities(slots, run.ChosenAbilitiesLevels(), run.declinedAbilities, singleton.options().skills,
            run.modifiersUsage, singleton.services().gameplayCommonRef->abilitiesCategoryLimit, generator);
}

} // namespace Kvd::Features::Gameplay::Abilities
