#include "App/Played/PlayedRun.h"
#include "App/RoomTest.h"
#include "Combat/Damage/DamageEventLog.h"
#include "Core/Components/Entities.h"
#include "Core/RunData/GameplayOptions.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Challenges.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Modifiers.h"
#include "Records/Talents.h"
#include "Records/Weapons.h"
#include "Session/GameplayStarterCommonMethods.h"
#include "Text/Format.h"
#include "Types/Random.h"

namespace {

using Gameplay::GameplayOptions;

// A house rule, a perk or a talent.
struct Gain {
    Ref<EntityRef> record;
    const List<Ref<ModifierRef>>* modifiers;
    Ref<HeroRef> hero;         // none for any
    Ref<WeaponSkinRef> weapon; // none for any
};

constexpr const char* FigureNames[] = {"seconds", "damage a second", "healths lost", "revives", "abilities", "finds"};
using Figures = std::array<double, std::size(FigureNames)>;

// Plays the same fights with and without a gain. The hero is as strong as the region asks for.
struct ComparedFights : RoomTest {
    std::vector<Gain> FindGains(const String& partOfId) const {
        std::vector<Gain> gains;
        const auto add = [&](auto record, const auto& modifiers, Ref<HeroRef> hero = {},
                             Ref<WeaponSkinRef> weapon = {}) {
            if (record->id.id.Contains(partOfId)) gains.push_back({record, &modifiers, hero, weapon});
        };
        for (const Ref<MutatorRef> rule : reference->GetAll<MutatorRef>()) add(rule, rule->modifiers);
        for (const Ref<WeaponSkinRef> skin : reference->GetAll<WeaponSkinRef>())
            for (const Ref<WeaponPerkRef> perk : skin->weaponPerkRefs) add(perk, perk->modifiers, {}, skin);
        for (const Ref<HeroEvolutionRef> rank : reference->GetAll<HeroEvolutionRef>())
            for (const Ref<HeroPerkRef> perk : rank->perkRefs) add(perk, perk->modifierRefs, rank->heroRef);
        for (const Ref<HeroTalentRef> talent : reference->GetAll<HeroTalentRef>())
            add(talent, talent->modifiers, talent->heroRef);
        for (const Ref<PlayerTalentRef> talent : reference->GetAll<PlayerTalentRef>()) add(talent, talent->modifiers);
        for (const Ref<EquipmentPerkRef> perk : reference->GetAll<EquipmentPerkRef>()) add(perk, perk->modifiers);
        for (const Ref<EquipmentSetBonusRef> bonus : reference->GetAll<EquipmentSetBonusRef>())
            add(bonus, bonus->modifierRefs);
        return gains;
    }

    // The last two rooms of a region from the third to the fifth: a crowd, and the manager.
    GameplayOptions GetOptions(const Gain& gain, int32_t seed) const {
        constexpr float shareOfAttack = 0.36f; // in the power of usual equipment
        Random::Seed(seed);
        auto choices = Roomfall::ParseLaunchChoices(Format("region=region_0{0}", 3 + seed % 3), *reference);
        choices.roomIndex = choices.region->rooms.Count() - 2;
        if (gain.hero) choices.hero = gain.hero;
        GameplayOptions options = Roomfall::GetGamePlayOptions(choices, *reference);
        OutfitSummary& outfit = options.equipmentData.outfitSummary;
        outfit.attackTotal = choices.region->greenPower * shareOfAttack;
        outfit.healthTotal = choices.region->greenPower * (1 - shareOfAttack);

        // A weapon with perks is the only one, and never runs out of ammunition.
        const auto equip = [&](Ref<WeaponSkinRef> skin) {
            const Ref<WeaponRef> fine = skin->weaponVariants[skin->weaponVariants.Count() / 2];
            options.weaponsData.weaponGameplayDatas.Set(skin, {{}, fine->rarityRef});
            options.weaponStates.Add({fine});
            options.selectedWeapon = options.weaponStates.Count() - 1;
        };
        options.weaponsData.weaponGameplayDatas.Clear();
        if (gain.weapon) {
            equip(gain.weapon);
            options.ammoStates = Gameplay::RunDataManager::CreateAmmoStates(*reference);
            for (AmmoState& stock : options.ammoStates) stock.amount.reset();
        } else {
            for (const char* id : {"skin_mauser", "skin_mac10"}) equip(reference->Get<WeaponSkinRef>(EntityRefId(id)));
        }
        options.weaponsData.sidearmRef = options.weaponStates[0].weaponRef;
        return options;
    }

    static void Add(GameplayOptions& options, const Gain& gain) {
        if (const auto rule = gain.record.As<MutatorRef>()) {
            options.mutators.Add(rule);
            if (!rule->overrideWeaponRef) return;
            Kvd::Meta::GameplayStarterCommonMethods::TryToOverrideWeaponsData(options.mutators, options.weaponsData);
            options.weaponStates.Clear();
            options.selectedWeapon = 0;
        } else if (const auto perk = gain.record.As<WeaponPerkRef>()) {
            options.weaponsData.weaponGameplayDatas.Find(gain.weapon)->perks.Add(perk);
        } else {
            AddToOutfit(options.equipmentData, *gain.modifiers);
        }
    }
    // As the meta game does, which adds attack and health before the run.
    static void AddToOutfit(EquipmentData& equipment, const List<Ref<ModifierRef>>& modifiers) {
        auto& [summary, grenade, others] = equipment;
        for (const Ref<ModifierRef> modifier : modifiers) {
            const auto add = [&](float& total) {
                total = (total + modifier->buffParam2) * (1 + modifier->buffParam1 / 100);
            };
            if (modifier->triggerEffectType != TriggerEffectType::Permanent)
                others.Add(modifier);
            else if (modifier->buffType == BuffType::DamageDealtChange)
                add(summary.attackTotal);
            else if (modifier->buffType == BuffType::HealthMaxChange)
                add(summary.healthTotal);
            else
                others.Add(modifier);
        }
    }

    Figures Fight(GameplayOptions options) {
        constexpr double longestRun = 15 * 60;
        Leave();
        run.emplace(game->GetRootScope(), reference, std::move(options), true);
        outcome.emplace(run->Play());
        auto& player = AddScriptedPlayer();
        player.aimError = 5;
        player.turnSpeed = 180;

        PlayedRun played;
        double damage = 0;
        const auto watch = [&] {
            if (outcome->IsCompleted()) return true;
            if (!IsInRoom() || !Hero()) return false;
            played.Watch(Run(), Hero().Get<HealthComponent>());
            auto& log = Room().singleton.currentEventLog;
            if (!log) log = std::make_shared<Kvd::DamageLogRecorder::DamageEventLog>();
            for (const auto& event : log->events)
                if (event.invokerId == Hero().Get<EntityIdComponent>().id) damage += event.modifiedDamage;
            log->events.Clear();
            log->modifiers.Clear();
            return false;
        };
        EXPECT_TRUE(PlayUntil(watch, longestRun)) << played.Row().View();
        player.Object().Destroy();

        const double seconds = played.minutes * 60;
        double finds = 0;
        for (const auto& [drop, count] : Run().dropItems) finds += count;
        return {seconds, damage / seconds, played.damage, double(played.revives),
            double(Run().ChosenAbilitiesLevels().Count()), finds};
    }
};

// Prints the mean without the gain, and what the gain changes, with its standard error.
void PrintRow(const Gain& gain, const std::vector<std::pair<Figures, Figures>>& fights) {
    std::string row(Format("| {0} |", gain.record->id.id).View());
    for (size_t i = 0; i < std::size(FigureNames); i++) {
        double sum = 0, change = 0, squares = 0;
        for (const auto& [without, with] : fights) {
            sum += without[i];
            change += with[i] - without[i];
            squares += (with[i] - without[i]) * (with[i] - without[i]);
        }
        const double count = fights.size(), mean = change / count;
        const double error = std::sqrt(std::max(0., squares / count - mean * mean) / (count - 1));
        row += Format(" {0:F2} {1}{2:F2} ± {3:F2} |", sum / count, mean < 0 ? "" : "+", mean, error).View();
    }
    std::cout << row << std::endl;
}

} // namespace

// ROOMFALL_COMPARE=perk_chef compares each gain that has this in its id. Prints a table.
TEST_F(ComparedFights, ShowWhatAGainChanges) {
    const char* const partOfId = getenv("ROOMFALL_COMPARE");
    if (!partOfId) GTEST_SKIP() << "It takes long.";
    const int32_t count = getenv("ROOMFALL_FIGHTS") ? std::atoi(getenv("ROOMFALL_FIGHTS")) : 30;
    std::cout << "| |";
    for (const char* name : FigureNames) std::cout << " " << name << " |";
    std::cout << "\n|---|---|---|---|---|---|---|" << std::endl;
    for (const Gain& gain : FindGains(partOfId)) {
        std::vector<std::pair<Figures, Figures>> fights;
        for (int32_t seed = 1; seed <= count; seed++) {
            GameplayOptions with = GetOptions(gain, seed);
            Add(with, gain);
            const Figures without = Fight(GetOptions(gain, seed));
            Random::Seed(seed);
            fights.emplace_back(without, Fight(std::move(with)));
        }
        PrintRow(gain, fights);
    }
}
