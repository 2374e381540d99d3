#include "Heroes/HeroesRules.h"

#include "Heroes/HeroesModel.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/GameConfig.h"
#include "Records/Modifiers.h"
#include "Records/PlayerConditions.h"
#include "Rules/MetaFeature.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Heroes::Rules {

DESCRIBE(CantEquipHeroReason, VALUES(None, IsLocked, IsUnavailable, IsEquipped))
DESCRIBE(CantLevelUpHeroReason,
    VALUES(None, LowPlayerLevel, InsufficientParts, MaxLevel, IsUnavailable, IsLocked, Condition))

namespace {

const MetaFeature<HeroesRules, HeroesModel> heroesFeature;

// Returns the levels or evolutions up to and including `index`.
template<class T> std::span<const T> Reached(const List<T>& steps, int32_t index) {
    return {steps.begin(), size_t(std::clamp(index + 1, 0, steps.Count()))};
}

} // namespace

HeroesRules::HeroesRules(PlayRules& rules)
    : _rules(rules), _state(rules.state), _heroes(rules.state), _skins(rules.state) {
    rules.inventory.Add<HeroPartRef>(*this);
    rules.inventory.Add<HeroRef>(
        [this](const auto& hero, int64_t count, auto& reporter) { GiveHero(hero, count, reporter); });
    rules.inventory.Add<HeroSkinRef>([this](const auto& skin, int64_t, auto& reporter) {
        if (IsSkinUnlocked(&skin)) return;
        UnlockSkin(&skin, GetHeroByRef(skin.heroRef));
        reporter.WillGive(&skin, 1);
    });
    AddConditions();
}

Ref<HeroesConfigRef> HeroesRules::GetConfigRef() const { return _rules.configRef.heroesConfigRef; }

void HeroesRules::AddConditions() {
    ConditionRules& conditions = _rules.conditionRules;
    conditions.Add<HeroUnlockedConditionRef>(
        [this](const auto& condition) { return RowOf(condition.heroRef).isUnlocked; });
    conditions.Add<HeroLevelIndexConditionRef>([this](const auto& condition) {
        return RowOf(condition.heroRef).levelIndex;
    }, &HeroLevelIndexConditionRef::levelIndex);
    conditions.Add<HeroEvolutionIndexConditionRef>([this](const auto& condition) {
        return RowOf(condition.heroRef).evolutionIndex;
    }, &HeroEvolutionIndexConditionRef::evolutionIndex);
    conditions.Add<HeroPartsCountConditionRef>([this](const auto& condition) {
        return GetPartsAmount(condition.heroPartRef);
    }, &HeroPartsCountConditionRef::count);
    conditions.Add<EquippedHeroLevelConditionRef>([this](const auto&) {
        const auto hero = _heroes.Find(GetEquippedHero());
        return hero ? hero->levelIndex : 0;
    }, &EquippedHeroLevelConditionRef::levelIndex);
}

HeroStats HeroesRules::GetHeroStats(HeroId hero) const {
    const HeroStatsRef& stats = *GetHeroRef(hero)->statsRef;
    return {stats.attack, stats.hp, stats.speedForward};
}

List<Ref<ModifierRef>> HeroesRules::GetModifiers(HeroId hero) const {
    List<Ref<ModifierRef>> modifiers;
    const auto addOwn = [&](const auto& steps) {
        for (const auto& step : steps)
            for (const Ref<HeroPerkRef> perk : step->perkRefs) modifiers.AddRange(perk->modifierRefs);
    };
    const auto addShared = [&](const auto& steps) {
        for (const auto& step : steps)
            if (step->sharedPerkRef) modifiers.AddRange(step->sharedPerkRef->modifierRefs);
    };
    if (!IsHeroUnlocked(hero)) return modifiers;
    addOwn(Reached(GetAllLevels(hero), GetLevelIndex(hero)));
    addOwn(Reached(GetEvolutions(hero), GetEvolutionIndex(hero)));
    for (const auto& other : _heroes.Where(&HeroState::isUnlocked, true)) {
        addShared(Reached(other->heroRef->evolutionRefs, other->evolutionIndex));
        addShared(Reached(other->heroRef->levelsRefs, other->levelIndex));
    }
    return modifiers;
}

CantEquipHeroReason HeroesRules::CanEquipHero(HeroId hero) const {
    using enum CantEquipHeroReason;
    if (IsHeroUnavailable(hero)) return IsUnavailable;
    if (!IsHeroUnlocked(hero)) return IsLocked;
    return IsHeroEquipped(hero) ? IsEquipped : None;
}

List<Ref<HeroLevelRef>> HeroesRules::GetMilestoneLevels(HeroId hero) const {
    List<Ref<HeroLevelRef>> levels = GetAllLevels(hero).Clone();
    levels.RemoveIf([](const auto& level) { return !level->isMilestone; });
    return levels;
}

bool HeroesRules::IsLevelUnlocked(Ref<HeroLevelRef> level) const {
    const HeroState& hero = RowOf(level->heroRef);
    return hero.isUnlocked && hero.levelIndex >= GetLevelIndex(level);
}

const InventoryItemsPrice& HeroesRules::GetLevelUpPrice(HeroId hero) const {
    return IsMaxLevel(hero) ? InventoryItemsPrice::Empty : GetNextLevelRef(hero)->price;
}

bool HeroesRules::IsPlayerLevelEnough(HeroId hero) const {
    return !GetConfigRef()->lockLevelUpByPlayerLevel ||
           GetLevelIndex(hero) < _rules.Get<PlayerLevelRules>().GetLevelIndex();
}

CantLevelUpHeroReason HeroesRules::GetCantLevelUpHeroReason(HeroId hero) const {
    using enum CantLevelUpHeroReason;
    if (IsHeroUnavailable(hero)) return IsUnavailable;
    if (!IsHeroUnlocked(hero)) return IsLocked;
    if (!IsLevelUpUnlocked()) return Condition;
    if (IsMaxLevel(hero)) return MaxLevel;
    if (!IsPlayerLevelEnough(hero)) return LowPlayerLevel;
    return _rules.inventory.CanTake(GetLevelUpPrice(hero)) ? None : InsufficientParts;
}

bool HeroesRules::IsEvolutionUnlocked(Ref<HeroEvolutionRef> evolution) const {
    const HeroState& hero = RowOf(evolution->heroRef);
    return hero.isUnlocked && hero.evolutionIndex >= GetEvolutionIndex(evolution);
}

const InventoryItemsPrice& HeroesRules::GetEvolutionPrice(HeroId hero) const {
    if (!IsHeroUnlocked(hero)) return GetUnlockPrice(hero);
    return IsMaxEvolution(hero) ? InventoryItemsPrice::Empty : GetNextEvolutionRef(hero)->price;
}

CantLevelUpHeroReason HeroesRules::GetCantEvoluteHeroReason(HeroId hero) const {
    using enum CantLevelUpHeroReason;
    if (IsHeroUnavailable(hero)) return IsUnavailable;
    if (IsMaxEvolution(hero)) return MaxLevel;
    return _rules.inventory.CanTake(GetEvolutionPrice(hero)) ? None : InsufficientParts;
}

bool HeroesRules::IsSkinEquipped(Ref<HeroSkinRef> skin) const {
    const auto row = _skins.Find(&HeroSkinState::skinRef, skin);
    return row && row.id() == RowOf(skin->heroRef).equippedSkinId;
}

void HeroesRules::EquipHero(HeroId hero) {
    if (const auto reason = CanEquipHero(hero); reason != CantEquipHeroReason::None)
        throw InvalidOperationException(Format("Cannot equip hero {0}, reason: {1}", hero.id, Any(reason)));
    const auto previous = _heroes.Find(GetEquippedHero());
    _state.Set(&HeroesState::equippedHeroId, hero);
    _rules.analytics->LogHeroEquipped(previous ? previous->heroRef : nullptr, GetHeroRef(hero));
}

void HeroesRules::EquipSkin(Ref<HeroSkinRef> skin) {
    if (!CanEquipSkin(skin)) throw InvalidOperationException("Cannot equip skin " + skin->id.id);
    _heroes.Get(&HeroState::heroRef, skin->heroRef)
        .Set(&HeroState::equippedSkinId, _skins.Get(&HeroSkinState::skinRef, skin).id());
}

void HeroesRules::LevelUpHero(HeroId hero) {
    if (const auto reason = GetCantLevelUpHeroReason(hero); reason != CantLevelUpHeroReason::None)
        throw InvalidOperationException(Format("Cannot levelUp hero {0}, reason: {1}", hero.id, Any(reason)));
    const InventoryItemsPrice& price = GetLevelUpPrice(hero);
    _rules.inventory.Take(price);
    Increase(_heroes.Get(hero), &HeroState::levelIndex);
    _rules.analytics->StartEcoTransaction(EcoSource::Hero_LevelUp)->LogHeroLevelUp(price.items);
}

void HeroesRules::EvoluteHero(HeroId hero) {
    if (const auto reason = GetCantEvoluteHeroReason(hero); reason != CantLevelUpHeroReason::None)
        throw InvalidOperationException(Format("Cannot evolute hero {0}, reason: {1}", hero.id, Any(reason)));
    const InventoryItemsPrice& price = GetEvolutionPrice(hero);
    _rules.inventory.Take(price);
    if (IsHeroUnlocked(hero)) {
        Increase(_heroes.Get(hero), &HeroState::evolutionIndex);
        _rules.analytics->StartEcoTransaction(EcoSource::Hero_Evolution)->LogHeroEvolution(price.items);
    } else {
        UnlockHero(hero);
        _rules.analytics->StartEcoTransaction(EcoSource::Assembly)->LogHeroUnlock(price.items, GetHeroRef(hero));
    }
}

void HeroesRules::Start() {
    for (const Ref<HeroRef> hero : _rules.reference->GetAll<HeroRef>()) {
        Tracked<HeroState> row = _heroes.GetOrAdd(&HeroState::heroRef, hero);
        // The equipped skin has no row when its record has left the static data. In former saves, a hero without any
        // has the id 0, which may be that of another hero's skin.
        if (const auto skin = _skins.Find(row->equippedSkinId); !skin || skin->heroId != row.id())
            row.Set(&HeroState::equippedSkinId, UnlockSkin(hero->defaultSkinRef, row.id()));
    }
    if (!GetConfigRef()) return;
    const HeroId defaultHero = GetHeroByRef(GetConfigRef()->defaultHeroRef);
    if (!IsHeroUnlocked(defaultHero)) UnlockHero(defaultHero);
    if (!_heroes.Find(GetEquippedHero())) EquipHero(defaultHero);
}

void HeroesRules::Give(const HeroPartRef& part, int64_t count, InventoryGiveReporter& reporter) {
    if (count < 1) return;
    Increase(_heroes.Get(GetHeroIdByPart(&part)), &HeroState::partsAmount, count);
    reporter.WillGive(&part, count);
}

void HeroesRules::FillDetailedTakeReport(const HeroPartRef& part, int64_t count, InventoryTakeReport& report) const {
    if (const int64_t amount = GetPartsAmount(&part); amount < count) report.NotEnough(&part, count - amount);
}

void HeroesRules::Take(const HeroPartRef& part, int64_t count) {
    if (!CanTake(part, count))
        throw InvalidOperationException(Format("Can't take {0} in amount of {1}", part.id, count));
    Increase(_heroes.Get(GetHeroIdByPart(&part)), &HeroState::partsAmount, -count);
}

void HeroesRules::GiveHero(const HeroRef& hero, int64_t count, InventoryGiveReporter& reporter) {
    const HeroId id = GetHeroByRef(&hero);
    if (IsHeroUnlocked(id)) return _rules.inventory.GiveSubstitution(hero.substitutionReward, count, reporter);
    reporter.WillGive(&hero, count);
    UnlockHero(id);
}

HeroSkinId HeroesRules::UnlockSkin(Ref<HeroSkinRef> skin, HeroId hero) {
    Tracked<HeroSkinState> row = _skins.GetOrAdd(&HeroSkinState::skinRef, skin);
    row.Set(&HeroSkinState::heroId, hero);
    return row.id();
}

void HeroesRules::UnlockHero(HeroId hero) {
    _heroes.Get(hero).Set(&HeroState::isUnlocked, true);
    if (CanEquipHero(hero) == CantEquipHeroReason::None) EquipHero(hero);
}

} // namespace Kvd::Heroes::Rules
