#pragma once
#include "Current/Heroes.h"
#include "Records/Heroes.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Heroes::Rules {

enum class CantEquipHeroReason : int32_t { None, IsLocked, IsUnavailable, IsEquipped };
DESCRIBED(CantEquipHeroReason)
enum class CantLevelUpHeroReason : int32_t {
    None,
    LowPlayerLevel,
    InsufficientParts,
    MaxLevel,
    IsUnavailable,
    IsLocked,
    Condition
};
DESCRIBED(CantLevelUpHeroReason)

// A hero's base values, without levels or equipment.
struct HeroStats {
    int32_t attack = 0, hp = 0;
    float speedForward = 0;
};

// The roster: which heroes are unlocked and equipped, and their levels, evolutions, parts and skins.
class HeroesRules final : public IStartupRules, public IInventoryStorage<HeroPartRef> {
public:
    explicit HeroesRules(PlayRules& rules);

    Ref<HeroesConfigRef> GetConfigRef() const;
    List<HeroId> GetAllHeroes() const { return IdsOf(_heroes.All()); }
    Ref<HeroRef> GetHeroRef(HeroId hero) const { return _heroes.Get(hero)->heroRef; }
    HeroId GetHeroByRef(Ref<HeroRef> hero) const { return _heroes.Get(&HeroState::heroRef, hero).id(); }
    bool IsHeroUnavailable(HeroId hero) const { return GetHeroRef(hero)->isUnavailable; }
    bool IsHeroUnlocked(HeroId hero) const { return _heroes.Get(hero)->isUnlocked; }
    HeroStats GetHeroStats(HeroId hero) const;
    const List<Ref<SkillRef>>& GetSkillRefs(HeroId hero) const { return GetHeroRef(hero)->skillRefs; }
    Ref<SkillRef> GetUniqueSkillRef(HeroId hero) const { return GetHeroRef(hero)->visualRef->uniqueSkillRef; }
    const InventoryItemsPrice& GetUnlockPrice(HeroId hero) const { return GetHeroRef(hero)->unlockPrice; }
    static const InventoryRewards& GetSubstitutionReward(Ref<HeroRef> hero) { return hero->substitutionReward; }
    // Returns the modifiers of the hero's own perks and of the shared perks of all unlocked heroes; none while locked.
    List<Ref<ModifierRef>> GetModifiers(HeroId hero) const;

    HeroId GetEquippedHero() const { return _state->equippedHeroId; }
    bool IsHeroEquipped(HeroId hero) const { return hero == GetEquippedHero(); }
    CantEquipHeroReason CanEquipHero(HeroId hero) const;

    Ref<HeroPartRef> GetHeroPart(HeroId hero) const { return GetHeroRef(hero)->partRef; }
    HeroId GetHeroIdByPart(Ref<HeroPartRef> part) const { return GetHeroByRef(part->heroRef); }
    int64_t GetPartsAmount(Ref<HeroPartRef> part) const { return RowOf(part->heroRef).partsAmount; }

    bool IsLevelUpUnlocked() const { return _rules.conditionRules.IsMet(GetConfigRef()->levelUpUnlockCondition); }
    int32_t GetLevelIndex(HeroId hero) const { return _heroes.Get(hero)->levelIndex; }
    // Returns the position among its hero's levels, or -1.
    static int32_t GetLevelIndex(Ref<HeroLevelRef> level) { return level->heroRef->levelsRefs.IndexOf(level); }
    int32_t GetMaxLevelIndex(HeroId hero) const { return GetAllLevels(hero).Count() - 1; }
    bool IsMaxLevel(HeroId hero) const { return GetLevelIndex(hero) >= GetMaxLevelIndex(hero); }
    const List<Ref<HeroLevelRef>>& GetAllLevels(HeroId hero) const { return GetHeroRef(hero)->levelsRefs; }
    List<Ref<HeroLevelRef>> GetMilestoneLevels(HeroId hero) const;
    // Returns the last level when there is no next one.
    Ref<HeroLevelRef> GetNextLevelRef(HeroId hero) const {
        return ClampedAt(GetAllLevels(hero), GetLevelIndex(hero) + 1);
    }
    HeroId GetHeroByLevel(Ref<HeroLevelRef> level) const { return GetHeroByRef(level->heroRef); }
    bool IsLevelUnlocked(Ref<HeroLevelRef> level) const;
    static const InventoryItemsPrice& GetLevelPrice(Ref<HeroLevelRef> level) { return level->price; }
    const InventoryItemsPrice& GetLevelUpPrice(HeroId hero) const;
    bool IsPlayerLevelEnough(HeroId hero) const;
    CantLevelUpHeroReason GetCantLevelUpHeroReason(HeroId hero) const;
    bool CanLevelUpHero(HeroId hero) const { return GetCantLevelUpHeroReason(hero) == CantLevelUpHeroReason::None; }

    int32_t GetEvolutionIndex(HeroId hero) const { return _heroes.Get(hero)->evolutionIndex; }
    static int32_t GetEvolutionIndex(Ref<HeroEvolutionRef> evolution) {
        return evolution->heroRef->evolutionRefs.IndexOf(evolution);
    }
    int32_t GetMaxEvolutionIndex(HeroId hero) const { return GetEvolutions(hero).Count() - 1; }
    bool IsMaxEvolution(HeroId hero) const { return GetEvolutionIndex(hero) >= GetMaxEvolutionIndex(hero); }
    const List<Ref<HeroEvolutionRef>>& GetEvolutions(HeroId hero) const { return GetHeroRef(hero)->evolutionRefs; }
    Ref<HeroEvolutionRef> GetCurrentEvolutionRef(HeroId hero) const {
        return ClampedAt(GetEvolutions(hero), GetEvolutionIndex(hero));
    }
    Ref<HeroEvolutionRef> GetNextEvolutionRef(HeroId hero) const {
        return ClampedAt(GetEvolutions(hero), GetEvolutionIndex(hero) + 1);
    }
    HeroId GetHeroByEvolution(Ref<HeroEvolutionRef> evolution) const { return GetHeroByRef(evolution->heroRef); }
    bool IsEvolutionUnlocked(Ref<HeroEvolutionRef> evolution) const;
    // Returns the unlock price for a locked hero.
    const InventoryItemsPrice& GetEvolutionPrice(HeroId hero) const;
    CantLevelUpHeroReason GetCantEvoluteHeroReason(HeroId hero) const;
    bool CanEvoluteHero(HeroId hero) const { return GetCantEvoluteHeroReason(hero) == CantLevelUpHeroReason::None; }

    const List<Ref<HeroSkinRef>>& GetSkins(HeroId hero) const { return GetHeroRef(hero)->skinRefs; }
    Ref<HeroSkinRef> GetEquippedSkin(HeroId hero) const {
        return _skins.Get(_heroes.Get(hero)->equippedSkinId)->skinRef;
    }
    bool IsSkinEquipped(Ref<HeroSkinRef> skin) const;
    bool IsSkinUnlocked(Ref<HeroSkinRef> skin) const { return bool(_skins.Find(&HeroSkinState::skinRef, skin)); }
    bool CanEquipSkin(Ref<HeroSkinRef> skin) const { return RowOf(skin->heroRef).isUnlocked && IsSkinUnlocked(skin); }

    // The commands throw when their check refuses.
    void EquipHero(HeroId hero);
    void EquipSkin(Ref<HeroSkinRef> skin);
    void LevelUpHero(HeroId hero);
    // Evolving a locked hero unlocks it.
    void EvoluteHero(HeroId hero);

private:
    void Start() override;

    void Give(const HeroPartRef& part, int64_t count, InventoryGiveReporter& reporter) override;
    bool CanTake(const HeroPartRef& part, int64_t count) const override {
        return count >= 0 && GetPartsAmount(&part) >= count;
    }
    void FillDetailedTakeReport(const HeroPartRef& part, int64_t count, InventoryTakeReport& report) const override;
    void Take(const HeroPartRef& part, int64_t count) override;

    void AddConditions();
    const HeroState& RowOf(Ref<HeroRef> hero) const { return _heroes.GetOrDefault(&HeroState::heroRef, hero); }
    void GiveHero(const HeroRef& hero, int64_t count, InventoryGiveReporter& reporter);
    HeroSkinId UnlockSkin(Ref<HeroSkinRef> skin, HeroId hero);
    void UnlockHero(HeroId hero);

    PlayRules& _rules;
    Tracked<HeroesState> _state;
    TrackedTable<HeroState> _heroes;
    TrackedTable<HeroSkinState> _skins;
};

} // namespace Kvd::Heroes::Rules

using Kvd::Heroes::Rules::CantEquipHeroReason;
using Kvd::Heroes::Rules::CantLevelUpHeroReason;
using Kvd::Heroes::Rules::HeroesRules;
using Kvd::Heroes::Rules::HeroStats;
