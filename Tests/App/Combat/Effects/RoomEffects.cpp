#include "App/Combat/Effects/EffectTest.h"
#include "Combat/Buffs/AbilitiesSelector.h"

namespace {

// The hall has neither drops nor a choice of abilities.
void EnterQuietRoom(T& t) {
    t.Enter("room=1,scenario=scenario_quiet");
    t.SkipLevelUps();
    t.fireHold = {};
}

// The weight of a kill for the counters that the room's drops go by. What drops once in a room can't drop more often.
float Drops(T& t) {
    const auto& changers = t.Match().Get<DropTriggerWeightChangersComponent>().changers;
    float least = T::Endless;
    for (const Ref<DropCounterRef> counter : t.reference->GetAll<DropCounterRef>())
        if (counter->triggersPreset->id.id == "triggers_kills" && counter->activationCount != 1) {
            const Decimal* change = changers.Find(counter->tag);
            least = std::min(least, 1 + (change ? change->ToFloat() : 0));
        }
    return least;
}

// Whether all weapons that lie in the weapons room fit, when this house rule applies.
Numbers Weapons(T& t, const char* mutator, const std::function<bool(const WeaponRef& weapon)>& fits) {
    t.Enter(Format("room=2,scenario=scenario_quiet,mutator={0}", mutator));
    t.Play(0.5);
    const GameGroup drops = t.Room().game.GetGroup<AllOf<WeaponDropComponent>>();
    bool allFit = !drops.IsEmpty();
    for (const GameEntity drop : drops) allFit &= fits(*Gameplay::GetDroppedWeaponData(drop).weaponRef());
    return {float(allFit)};
}

float LifeOfADrop(T& t) {
    const EventsEntity event = t.Room().events.CreateEntity();
    event.Add<DropItemEventComponent>(t.IdOf(t.Hero()), t.reference->Get<DropItemRef>(EntityRefId("drop_ammo_light")),
        1, Vector3{0, 1, 15}, Vector3());
    t.Step();
    event.Destroy();
    const GameGroup drops = t.Room().game.GetGroup<AllOf<DropTimerComponent>>();
    return drops.IsEmpty() ? 0 : (*drops.begin()).Get<DropTimerComponent>().timeLeft;
}

} // namespace

Effects RoomEffects() {
    Effects effects;
    effects.Add("Some guests come back, unless a headshot ends their stay.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        const GameGroup returned = t.Room().game.GetGroup<AllOf<ResurrectedBotComponent>>();
        for (int32_t i = 0; i < 40 && returned.IsEmpty(); i++) {
            const GameEntity guest = t.AddGuest({0, 0, 6}, 1, "mob_joe");
            t.Play(0.1);
            T::Kill(guest);
            t.Play(0.3);
        }
        return Numbers{float(!returned.IsEmpty())};
    });
    effects.Add("Guests are smaller, and their health is hidden.", [](T& t) {
        t.Give();
        return Numbers{float(T::Match().Get<MiscParamsComponent>().botSizeScale < 1)};
    });
    effects.Add("Guests burst when they fall, unless a headshot fells them.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        const GameEntity guest = t.AddGuest({0, 0, 1.5f}, 100, "mob_joe");
        t.Play(0.2);
        T::Kill(guest);
        t.Play(2);
        return Numbers{float(T::Hero().Get<HealthComponent>().health < T::Endless)};
    });
    effects.Add("Every guest spits now and then.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        t.Spawn("mob_joe");
        return Numbers{
            float(t.PlayUntil([] { return !T::Room().game.GetGroup<AllOf<MissileComponent>>().IsEmpty(); }, 9))};
    });
    effects.Add("Guests drop things #% more often.", [](T& t) { return t.Rise(Drops); });
    effects.Add("Ammunition you have no room for turns into brass.", [](T& t) {
        t.Give();
        const auto before = t.Run().bonusCurrency;
        const Ref<AmmoRef> ammo = T::Hero().Get<AmmoStatesComponent>().ammoStates[1].ammoRef;
        T::Room().events.CreateEntity().Add<GetExtraAmmoEventComponent>(ammo->maxAmount, ammo);
        t.Step();
        return Numbers{float(t.Run().bonusCurrency > before)};
    });
    effects.Add("Choose two more abilities at once.", [](T& t) {
        EnterQuietRoom(t);
        t.Give();
        t.AddScriptedPlayer().entersExit = false;
        t.PlayUntil([] { return false; }, 10);
        int32_t count = 0;
        for (const Ref<AbilityLevelRef> level : t.Run().ChosenAbilitiesLevels()) count += level->order;
        return Numbers{float(count == 2 && !t.Run().modifiersUsage.IsEmpty())};
    });
    effects.Add("You get every ability on offer.", [](T& t) {
        t.Give();
        return Numbers{float(T::Match().Get<MiscParamsComponent>().abilitySelectionMode == AbilitySelectionMode::All)};
    });
    effects.Add("One ability fewer to choose from.", [](T& t) {
        EnterQuietRoom(t);
        const auto count = [] {
            return Kvd::Features::Gameplay::Abilities::GetAbilityOffer(T::Room().singleton).Count();
        };
        const int32_t before = count();
        t.Give();
        return Numbers{float(before > 1 && count() == before - 1)};
    });
    effects.Add("You begin with Second breakfast and Rush hour.", [](T& t) {
        t.Give();
        t.Give();
        return Numbers{float(t.Run().ChosenAbilitiesLevels().Count() == 2)};
    });
    effects.Add("Your ammunition never runs out.", [](T& t) {
        t.Give();
        return Numbers{float(std::ranges::none_of(T::Hero().Get<AmmoStatesComponent>().ammoStates,
            [](const AmmoState& stock) { return stock.amount.has_value(); }))};
    });
    effects.Add("All the weapons you find are master's weapons.", [](T& t) {
        return Weapons(
            t, "mutator_masterly", [](const WeaponRef& weapon) { return weapon.rarityRef->rarityStars == 3; });
    });
    effects.Add("The weapons room has only the loud ones.", [](T& t) {
        return Weapons(t, "mutator_loud", [](const WeaponRef& weapon) {
            const String group = weapon.weaponSkinRef->groupRef->id.id;
            return group == "weapon_group_chef" || group == "weapon_group_carousel" ||
                   group == "weapon_group_sommelier";
        });
    });
    effects.Add("What guests drop is cleared away after # s.", [](T& t) {
        t.Give();
        return Numbers{LifeOfADrop(t)};
    }, "mac10", "survivor", 0.1f);
    effects.Add("Guests shrug off #% of damage, half of each stun, and slowing.", [](T& t) {
        const Numbers less = t.Fall(&T::ShotDamage);
        const float start = T::Now();
        Gameplay::TryStunCharacter(T::Room(), t.target, 4);
        t.PlayUntil([&] { return !t.target.Has<StunnedComponent>(); }, 6);
        Gameplay::TrySlowdownCharacter(T::Room(), t.target, 2, 0.5f);
        EXPECT_FALSE(t.target.Has<SlowdownComponent>());
        EXPECT_NEAR(T::Now() - start, 2, 0.15f);
        return less;
    });
    effects.Add("Guests rest #% less between their attacks.", [](T& t) {
        const auto rest = [&] {
            const int32_t first = t.log->events.Count();
            t.Play(30);
            Numbers times;
            for (int32_t i = first; i < t.log->events.Count(); i++)
                if (t.log->events[i].targetId == T::IdOf(T::Hero())) times.push_back(t.log->events[i].time);
            return times.size() < 2 ? 0 : (times.back() - times.front()) / (times.size() - 1);
        };
        t.HoldFire(true);
        const GameEntity guest = t.Spawn("mob_simpletank", {0, 0, 2});
        guest.Replace<HealthComponent>(T::Endless, T::Endless, T::Endless);
        t.Play(5);
        const float before = rest();
        t.Give();
        return Numbers{100 * (1 - rest() / before)};
    }, "mac10", "survivor", 0.5f);
    effects.Add("Guests have #% more health.", [](T& t) {
        const float before = t.AddGuest({3, 0, 6}).Get<HealthComponent>().maxHealth;
        t.Give();
        const GameEntity guest = t.Spawn("mob_simpletank", {-3, 0, 6});
        const float own = guest.Get<HealthComponent>().baseMaxHealth;
        t.Play(0.2);
        return Numbers{before > 0 ? 100 * (guest.Get<HealthComponent>().maxHealth / own - 1) : 0};
    });
    return effects;
}
