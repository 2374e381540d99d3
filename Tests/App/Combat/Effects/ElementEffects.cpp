#include "App/Combat/Effects/EffectTest.h"

namespace {

float LengthOfFire(T& t, GameEntity character, const char* fire = "effect_burning") {
    t.HoldFire(true);
    t.Burn(T::Hero(), character, fire);
    float time = 0;
    t.PlayUntil([&] { return time += t.frameTime, time > 0.15f && !character.Has<EffectOverTimeComponent>(); }, 20);
    return time;
}

float DamageToTheBurning(T& t) {
    t.Burn(T::Hero(), t.Target());
    t.Play(0.15);
    return t.ShotDamage();
}

Numbers LongerFire(T& t, bool hurtsMore) {
    const float length = LengthOfFire(t, t.Target()), damage = DamageToTheBurning(t);
    LengthOfFire(t, t.target);
    t.Give();
    Numbers numbers{LengthOfFire(t, t.target) - length};
    EXPECT_NEAR(LengthOfFire(t, t.target, "effect_flambeed"), length + numbers[0], 0.06f) << "That of Baked Alaska.";
    EXPECT_NEAR(LengthOfFire(t, T::Hero()), length, 0.06f);
    if (hurtsMore) {
        numbers.push_back(100 * (DamageToTheBurning(t) / damage - 1));
        EXPECT_GT(t.target.Get<VfxScaleComponent>().scaleFactor, 1) << "It shows in the flames.";
    }
    return numbers;
}

float FarthestOnFire(T& t, Vector3 from) {
    float farthest = 0;
    for (const GameEntity bot : t.Bots())
        if (bot.Has<EffectOverTimeComponent>())
            farthest = std::max(farthest, Distance(Gameplay::GetPosition(bot) - t.HeroPosition(), from));
    return farthest;
}

// Hurts the target with a lightning that jumps once, and returns how many others it reaches.
int32_t Strike(T& t) {
    if (!t.hasLightning) {
        t.hasLightning = true;
        Gameplay::CreateModifierEntity(t.Room().modifiers,
            t.reference->Get<AbilityRef>(EntityRefId("ability_short_circuit"))->levels[0]->modifiers[0], t.Hero());
    }
    t.Play(1.2);
    const int32_t first = t.log->events.Count();
    t.Shoot(1);
    t.Play(0.2);
    return t.Hits(first, {}, false).size();
}

float ReachOfLightning(T& t) {
    const GameEntity guest = t.AddGuest({0, 0, 12}, T::Endless, "mob_rat");
    const Vector3 start = Gameplay::GetPosition(t.Target());
    float distance = 4;
    do Gameplay::GetTransform(guest).position(start + Vector3{0, 0, distance += 0.25f});
    while (Strike(t) > 0);
    guest.Set<ToDeleteComponent>(true);
    return distance;
}

Numbers ExtraJumps(T& t) {
    t.AddCrowd(8);
    return {float(Strike(t) - 1)};
}

// When the hero's shots set a guest on fire or splash acid on him, within 12 seconds.
Numbers TimesOfEffects(T& t) {
    t.HoldFire(false);
    Numbers times;
    for (float time = 0; time < 12; time += 0.05f) {
        t.Load();
        t.Step();
        if (T::CountFires() > 0) times.push_back(time);
    }
    return times;
}

} // namespace

Effects ElementEffects() {
    Effects effects;
    effects.Add("A guest you kill sets those within # m on fire.", [](T& t) {
        for (float distance = 1; distance < 8; distance += 0.5f) t.AddGuest({distance, 0, 3}, T::Endless, "mob_rat");
        t.Give();
        t.Slay(3);
        return Numbers{FarthestOnFire(t, {0, 0, 3})};
    }, "mac10", "survivor", 0.2f);
    effects.Add("Guests within # m of you catch fire.", [](T& t) {
        t.HoldFire(true);
        for (float distance = 1; distance < 8; distance += 0.5f) t.AddGuest({distance, 0, 0}, T::Endless, "mob_rat");
        t.Give();
        t.Play(1.5);
        return Numbers{FarthestOnFire(t, {})};
    }, "mac10", "survivor", 0.2f);
    effects.Add("Guests burn # s longer, and meanwhile take #% more damage.", [](T& t) { return LongerFire(t, true); });
    effects.Add("Guests burn # s longer.", [](T& t) { return LongerFire(t, false); });
    effects.Add("#% more damage to burning guests.", [](T& t) { return t.Rise(DamageToTheBurning); });
    effects.Add("Headshots splash acid on a guest, at most every # s.", [](T& t) {
        t.target = t.AddGuest({0, 0, 4}, T::Endless, "mob_joe");
        t.Give();
        const Numbers times = TimesOfEffects(t);
        return times.size() < 3 ? Numbers{} : Numbers{(times.back() - times.front()) / (times.size() - 1)};
    }, "mac10", "survivor", 0.35f);
    effects.Add("Lightning jumps # m further. Extra jumps: #.", [](T& t) {
        Numbers numbers = t.Gain(ReachOfLightning);
        numbers.push_back(ExtraJumps(t)[0]);
        return numbers;
    }, "mac10", "survivor", 0.2f);
    effects.Add("Extra jumps of lightning: #.", [](T& t) { return t.Give(), ExtraJumps(t); });
    effects.Add("Reloading sends lightning through # guests nearby.", [](T& t) {
        t.HoldFire(true);
        t.AddCrowd(8);
        t.Give();
        t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
        t.Tap(Letter('R'));
        t.Play(0.3);
        return Numbers{float(t.CountHit(0, false))};
    });
    effects.Add("A hit jumps on to other guests: up to #.", [](T& t) {
        t.AddCrowd(8);
        t.Give();
        t.Shoot(1);
        t.Play(0.3);
        return Numbers{float(t.CountHit(0, false))};
    });
    effects.Add("Your hits set a guest on fire, every # s.", [](T& t) {
        t.Target();
        t.Give();
        const Numbers times = TimesOfEffects(t);
        return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0]};
    }, "mac10", "survivor", 0.2f);
    return effects;
}
