#include "App/Combat/Effects/EffectTest.h"

namespace {

bool IsHurtByAHit(T& t) {
    const float before = t.Hero().Get<HealthComponent>().health;
    t.DamageTaken();
    return t.Hero().Get<HealthComponent>().health < before;
}

// By a shot, and by the fire that the hero has laid.
Numbers HealedByAKill(T& t) {
    const auto healed = [] { return 100 * T::Hero().Get<HealthComponent>().health / T::Endless - 50; };
    t.HoldFire(true);
    t.Give();
    const GameEntity burning = t.AddGuest({0, 0, 4}, 1);
    t.Play(1); // he can't be hurt before
    T::SetHeroHealth(0.5f);
    t.Burn(T::Hero(), burning);
    t.Play(2);
    const float byFire = healed();
    T::SetHeroHealth(0.5f);
    t.Slay();
    EXPECT_NEAR(byFire, healed(), 0.01f);
    return {healed()};
}

} // namespace

Effects HealthEffects() {
    Effects effects;
    effects.Add("Every # kills earn a tray that blocks one hit; you can carry #.", [](T& t) {
        t.Give();
        int32_t kills = 0, carried = 0;
        while (kills < 30 && (t.Slay(), kills++, IsHurtByAHit(t))) {
        }
        for (int32_t i = 0; i < 5 * kills; i++) t.Slay();
        while (carried < 10 && !IsHurtByAHit(t)) carried++;
        return Numbers{float(kills), float(carried)};
    });
    effects.Add("Whoever hurts you is hurt in return.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        t.DamageTaken();
        return Numbers{float(!t.Hits(0, t.target, false).empty())};
    });
    effects.Add("Each kill restores #% of your health.", [](T& t) { return HealedByAKill(t); });
    effects.Add("A kill heals #% of your health", [](T& t) { return HealedByAKill(t); });
    effects.Add("Restores #% of your health every # s.", [](T& t) {
        t.Give();
        T::SetHeroHealth(0.5f);
        Numbers times, shares;
        float last = T::Hero().Get<HealthComponent>().health;
        for (float time = 0; time < 45; time += 0.05f) {
            t.Step();
            if (const float health = T::Hero().Get<HealthComponent>().health; health > last) {
                times.push_back(time);
                shares.push_back(100 * (health - std::exchange(last, health)) / T::Endless);
            }
        }
        return times.size() < 2 ? Numbers{} : Numbers{shares[0], times[1] - times[0]};
    });
    effects.Add("Heals #% of your health.", [](T& t) {
        T::SetHeroHealth(0.3f);
        t.Give();
        return Numbers{100 * T::Hero().Get<HealthComponent>().health / T::Endless - 30};
    });
    effects.Add("Once in a run you get up again with #% health, and stun the guests nearby.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        t.Target(3);
        T::SetHeroHealth(1e-5f);
        t.DamageTaken();
        EXPECT_TRUE(t.target.Has<StunnedComponent>());
        return Numbers{100 * T::Hero().Get<HealthComponent>().health / T::Endless};
    });
    effects.Add("Once hit, you take no damage for # s, at most every # s.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        Numbers ends; // of the times in which nothing hurts
        for (float time = 0, safe = 0; time < 32 && ends.size() < 4; time += 0.1f) {
            if (!IsHurtByAHit(t))
                safe += 0.1f;
            else if (safe > 0) {
                ends.push_back(time);
                ends.push_back(std::exchange(safe, 0));
            }
        }
        return ends.size() < 4 ? Numbers{} : Numbers{ends[1], ends[2] - ends[0]};
    }, "mac10", "survivor", 0.15f);
    effects.Add("While you reload, you take #% less damage.", [](T& t) {
        const float before = t.DamageTaken();
        t.HoldFire(true);
        t.Give();
        EXPECT_EQ(t.DamageTaken(), before);
        t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
        t.Tap(Letter('R'));
        t.Play(0.3);
        return Numbers{100 * (1 - t.DamageTaken() / before)};
    });
    effects.Add("While a skill recharges, you move #% faster.", [](T& t) {
        const float before = t.WalkingSpeed();
        t.Give();
        EXPECT_NEAR(t.WalkingSpeed(), before, 0.05f);
        t.Tap(Key::MouseRight);
        t.Play(1.5);
        return Numbers{100 * (t.WalkingSpeed() / before - 1)};
    });
    effects.Add("Each full bar of good service brings #% of all ammunition, and heals #%.", [](T& t) {
        T::SetHeroHealth(0.5f);
        t.Give();
        AmmoState& stock = T::Hero().Get<AmmoStatesComponent>().ammoStates[1];
        stock.amount = 0;
        const EventsEntity levelUp = T::Room().events.CreateEntity();
        levelUp.Add<LevelUpEventComponent>(1, T::IdOf(T::Hero()));
        t.Step();
        levelUp.Destroy();
        t.Play(0.2);
        const auto& life = T::Hero().Get<HealthComponent>();
        return Numbers{100.f * *stock.amount / stock.maxAmount, 100 * life.health / life.maxHealth - 50};
    });
    effects.Add("Every # s of a fight costs #% of your health.", [](T& t) {
        t.HoldFire(true);
        t.Target(8);
        t.Give();
        Numbers times, shares;
        float last = T::Hero().Get<HealthComponent>().health;
        for (float time = 0; time < 20; time += 0.05f) {
            t.Step();
            if (const float health = T::Hero().Get<HealthComponent>().health; health < last) {
                times.push_back(time);
                shares.push_back(100 * (std::exchange(last, health) - health) / T::Endless);
            }
        }
        return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0], shares[0]};
    });
    return effects;
}
