/*
 * Computes the attack and health of a hero with an outfit, and collects the modifiers that those
 * numbers don't cover. `SumOutfit` gathers terms from the hero, talents, items and set bonuses
 * into an `OutfitSum`, and `Total` turns them into a summary. Conditional modifiers are added
 * between these two steps for the real outfit, but not for the trial outfits of
 * `GetGearScoreWith`. The result for the equipped hero is cached, and an interim summary answers
 * queries that arrive while conditions are being evaluated.
 */
#include "Current/Equipment.h"
#include "Equipment/EquipmentRules.h"
#include "Heroes/HeroesRules.h"
#include "Portable/Math.h"
#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Records/GameplayConfig.h"
#include "Records/Modifiers.h"
#include "Rules/Runs/Loadout.h"
#include "Talents/HeroTalentsRules.h"
#include "Talents/PlayerTalentsRules.h"

namespace Kvd::Features::Equipment::Rules {

// The terms of an outfit summary. Item percentages scale the items' flat stats only; modifiers scale everything.
struct EquipmentRules::OutfitSum {
    HeroStats hero;
    // The percentages start at 100 and items add to them: two items with 10 and 5 give 115.
    int32_t attack = 0, attackPercent = 100, health = 0, healthPercent = 100;
    ModifiersSummary modifiers;
    Modifiers* gameMods = nullptr;
};

// Only boosts of all damage against all bots count as attack.
bool EquipmentRules::IsPermanentDamageIncrease(const ModifierRef& modifier) const {
    // A modifier that fails this test isn't lost: `AddModifiersTo` checks it for health next and
    // otherwise hands it to `gameMods`.
    return modifier.triggerEffectType == TriggerEffectType::Permanent &&
           modifier.buffType == BuffType::DamageDealtChange &&
           (modifier.buffDamageTags.IsEmpty() ||
               modifier.buffDamageTags.Contains(_rules.configRef.commonDamageTagRef)) &&
           modifier.buffBotCategories.IsEmpty() && modifier.buffParam3 == 0 && modifier.buffParamRefs.IsEmpty();
}

// Sends each modifier either into the summary or to `gameMods`, not both, so a caller that uses
// the two together doesn't count it twice. Without a list, modifiers outside the summary are
// dropped.
void EquipmentRules::AddModifiersTo(const Modifiers& modifiers, ModifiersSummary& summary, Modifiers* gameMods) const {
    for (const Ref<ModifierRef> modifier : modifiers) {
        if (IsPermanentDamageIncrease(*modifier)) {
            // The first parameter is a percentage and the second a flat amount. Percentages add
            // up: 20 and 10 raise the multiplier by 0.3 in total.
            summary.ATTmult += modifier->buffParam1 * 0.01f;
            summary.bonudAttack += CastToInteger<int32_t>(modifier->buffParam2);
        } else if (modifier->triggerEffectType == TriggerEffectType::Permanent &&
                   modifier->buffType == BuffType::HealthMaxChange) {
            summary.HPmult += modifier->buffParam1 * 0.01f;
            summary.bonusHP += CastToInteger<int32_t>(modifier->buffParam2);
        } else if (gameMods) {
            gameMods->Add(modifier);
        }
    }
}

ModifiersSummary EquipmentRules::GetModifiersSummary(const Modifiers& modifiers) const {
    ModifiersSummary summary;
    AddModifiersTo(modifiers, summary, nullptr);
    return summary;
}

void EquipmentRules::AddItemTo(const EquipmentItemState& item, OutfitSum& sum) const {
    const EquipmentStatTypesRef& types = *GetConfigRef()->statTypesRef;
    const auto stat = [&](Ref<EquipmentStatTypeRef> type) {
        return GetStatValue(item.itemRef, item.fusionLevelIndex, item.upgradeLevelIndex, type);
    };
    sum.attack += stat(types.attack);
    sum.attackPercent += stat(types.attackPercent);
    sum.health += stat(types.health);
    sum.healthPercent += stat(types.healthPercent);
    for (const auto& [perk, isActive] : GetPerks(item.itemRef, item.fusionLevelIndex))
        if (isActive) AddModifiersTo(perk->modifiers, sum.modifiers, sum.gameMods);
}

// A condition may ask for the gear score that its modifiers contribute to. It gets the score without conditional
// modifiers, and such answers must not stay in the conditions' cache.
void EquipmentRules::AddConditionalModifiersTo(OutfitSum& sum) const {
    const auto& conditionals = _rules.reference->GetAll<ConditionalModifiersRef>();
    // Besides saving work, this leaves the conditions' cache alone when there is nothing to
    // evaluate.
    if (conditionals.IsEmpty()) return;
    const auto setSummary = [this](std::optional<OutfitSummary> summary) {
        _unconditionalSummary = summary;
        _rules.conditionRules.Forget();
    };
    // The interim summary is taken once, before the loop, so the answers don't depend on the order
    // of the conditional records. While it is set, `GetOutfitSummary` returns it instead of
    // starting this calculation again.
    setSummary(Total(sum));
    try {
        for (const Ref<ConditionalModifiersRef> conditional : conditionals)
            if (_rules.conditionRules.IsMet(conditional->conditionRef))
                AddModifiersTo(conditional->modifierRefs, sum.modifiers, sum.gameMods);
    } catch (...) {
        // If the interim summary stayed set after an exception, later calls would keep returning
        // it instead of the full result.
        setSummary({});
        throw;
    }
    setSummary({});
}

OutfitSummary EquipmentRules::Total(const OutfitSum& sum) const {
    const auto total = [](float multiplier, int32_t percent, int32_t items, int32_t hero, int32_t bonus) -> float {
        // With a multiplier of 1.2, 115 percent, 200 from items, 100 from the hero and a bonus of
        // 30, this is 1.2 * (230 + 100 + 30) = 432. Rounding happens once, at the end.
        return Math::RoundToInt(multiplier * (percent * 0.01f * items + hero + bonus));
    };
    const ModifiersSummary& modifiers = sum.modifiers;
    return {
        .attackTotal = total(modifiers.ATTmult, sum.attackPercent, sum.attack, sum.hero.attack, modifiers.bonudAttack),
        .healthTotal = total(modifiers.HPmult, sum.healthPercent, sum.health, sum.hero.hp, modifiers.bonusHP),
        .speedForwardTotal = sum.hero.speedForward,
        .denominatorByDamage = _rules.configRef.gameplayCommonRef->denominatorByDamage};
}

// Puts a single item through the same sum as an outfit, without talents, set bonuses or
// conditional modifiers.
OutfitSummary EquipmentRules::GetItemSummary(const EquipmentItemState& item) const {
    OutfitSum sum;
    AddItemTo(item, sum);
    return Total(sum);
}

// Works on the list it is given, not on what is equipped, so it also serves trial outfits.
// Conditional modifiers are left to the caller.
EquipmentRules::OutfitSum EquipmentRules::SumOutfit(
    HeroId hero, const List<EquipmentId>& worn, Modifiers* gameMods) const {
    const auto& heroes = _rules.Get<HeroesRules>();
    const auto& heroTalents = _rules.Get<HeroTalentsRules>();
    const auto& playerTalents = _rules.Get<PlayerTalentsRules>();
    OutfitSum sum{.hero = heroes.GetHeroStats(hero), .gameMods = gameMods};
    const auto add = [&](const Modifiers& modifiers) { AddModifiersTo(modifiers, sum.modifiers, gameMods); };

    add(heroes.GetModifiers(hero));
    for (const HeroTalentId talent : heroTalents.GetAllHeroTalents(hero))
        if (heroTalents.IsTalentPurchased(talent)) add(heroTalents.GetModifierRefs(talent));
    for (const PlayerTalentId talent : playerTalents.GetAllPlayerTalents())
        if (playerTalents.IsTalentPurchased(talent)) add(playerTalents.GetModifierRefs(talent));
    for (const EquipmentId id : worn) AddItemTo(Item(id), sum);
    // Each bonus is checked by itself: four items of a set earn both a bonus for two and a bonus
    // for four.
    for (const Ref<EquipmentSetRef> set : _rules.reference->GetAll<EquipmentSetRef>())
        for (const Ref<EquipmentSetBonusRef> bonus : set->bonusRefs)
            if (CountOfSet(bonus->equipmentSetRef, worn) >= bonus->itemsCount) add(bonus->modifierRefs);
    return sum;
}

OutfitSummary EquipmentRules::GetOutfitSummary(HeroId hero, Modifiers* gameMods) const {
    OutfitSum sum = SumOutfit(hero, GetEquippedItems(), gameMods);
    AddConditionalModifiersTo(sum);
    return Total(sum);
}

// Builds a trial outfit in which the item replaces whatever is worn in its category. An item that
// is already worn is skipped by the loop and so counts once, which lets callers compare the worn
// item and a candidate on equal terms.
int32_t EquipmentRules::GetGearScoreWith(EquipmentId id) const {
    List<EquipmentId> worn{id};
    for (const EquipmentId other : GetEquippedItems())
        if (GetItemRef(other)->category != GetItemRef(id)->category) worn.Add(other);
    return Total(SumOutfit(_rules.Get<HeroesRules>().GetEquippedHero(), worn, nullptr)).gearScore();
}

OutfitSummary EquipmentRules::GetOutfitSummary(Modifiers* gameMods) const {
    // Reached when a condition asks for the score during `AddConditionalModifiersTo`. The caller's
    // `gameMods` stays untouched in this case.
    if (_unconditionalSummary) return *_unconditionalSummary;
    // A new state version or a different time makes the cached outfit stale.
    if (!_cachedOutfit || _cachedOutfit->version != _rules.version() || _cachedOutfit->time != _rules.utcTime()) {
        // The new outfit is built aside and stored when complete, so an exception leaves the old
        // entry, which still fails the check above.
        CachedOutfit outfit{.version = _rules.version(), .time = _rules.utcTime()};
        outfit.summary = GetOutfitSummary(_rules.Get<HeroesRules>().GetEquippedHero(), &outfit.gameMods);
        _cachedOutfit = std::move(outfit);
    }
    // Appends to the caller's list without clearing it. The cache holds its own list, so a caller
    // that passes null doesn't spoil the entry for a later one that wants the modifiers.
    if (gameMods) gameMods->AddRange(_cachedOutfit->gameMods);
    return _cachedOutfit->summary;
}

} // namespace Kvd::Features::Equipment::Rules
