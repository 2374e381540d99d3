#include "App/Combat/Effects/EffectTest.h"
#include "Records/Skills.h"

namespace {

void ThrowGrenade(T& t) {
    t.HoldFire(true);
    t.Tap(Key::MouseRight);
}

// Flames in the air while the second skill lasts, summed over all frames.
float CountFlames(T& t) {
    t.HoldFire(true);
    t.Skill(1).Get<ChargerComponent>().currentCharges = 1;
    t.Tap(Key::MouseRight);
    int32_t count = 0;
    for (float time = 0; time < 6; time += float(t.frameTime)) {
        t.Step();
        count += t.Room().game.GetGroup<AllOf<FlameBallComponent>>().Count();
    }
    return count;
}

// What a flame does to the target at once.
float DamageOfFlames(T& t) {
    t.HoldFire(true);
    T::Skill(1).Get<ChargerComponent>().currentCharges = 1;
    const int32_t first = t.log->events.Count();
    t.Tap(Key::MouseRight);
    t.Play(7);
    float most = 0;
    for (const T::Hit& hit : t.Hits(first, t.target, false)) most = std::max(most, hit.damage);
    return most;
}

bool HasEffect(GameEntity guest, const char* id) {
    if (guest.Has<EffectOverTimeComponent>())
        for (const EffectOverTime& effect : guest.Get<EffectOverTimeComponent>().effects)
            if (effect.effectOverTimeRef->id.id == id) return true;
    return false;
}

// How long the second skill lasts.
float LengthOfSkill(T& t) {
    t.HoldFire(true);
    t.Skill(1).Get<ChargerComponent>().currentCharges = 1;
    t.Tap(Key::MouseRight);
    float time = 0;
    t.PlayUntil([&] { return time += float(t.frameTime), !t.Skill(1).Get<SkillComponent>().isHandling; }, 30);
    return time;
}

Numbers LoadedByADash(T& t) {
    t.HoldFire(true);
    t.Give();
    t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
    t.input.KeyDown(Letter('W'));
    t.Tap(Key::Space);
    t.Play(0.5);
    t.input.KeyUp(Letter('W'));
    return {float(t.Weapon().Get<WeaponAmmoComponent>().ammo == t.ClipSize())};
}

} // namespace

Effects SkillEffects() {
    Effects effects;
    effects.Add("Dash through guests, hurting and stunning them for # s.", [](T& t) {
        t.HoldFire(true);
        const GameEntity guest = t.AddGuest({0, 0, 2.5f}, T::Endless, "mob_joe");
        t.Play(1.5);
        t.Give();
        t.input.KeyDown(Letter('W'));
        t.Tap(Key::Space);
        EXPECT_TRUE(t.PlayUntil([&] { return guest.Has<StunnedComponent>(); }, 1));
        t.input.KeyUp(Letter('W'));
        float time = 0;
        t.PlayUntil([&] { return time += float(t.frameTime), !guest.Has<StunnedComponent>(); }, 10);
        EXPECT_FALSE(t.Hits(0, guest, false).empty());
        EXPECT_GT(T::HeroPosition().z, Gameplay::GetPosition(guest).z);
        return Numbers{time};
    }, "mac10", "survivor", 0.25f);
    effects.Add("Your dash leaves fire behind.", [](T& t) {
        t.Give();
        t.input.KeyDown(Letter('W'));
        t.Tap(Key::Space);
        t.Play(0.5);
        t.input.KeyUp(Letter('W'));
        return Numbers{float(T::Room().game.GetGroup<AllOf<DamageZoneComponent>>().Count() > 0)};
    });
    effects.Add("Dashing reloads all your weapons.", [](T& t) { return LoadedByADash(t); });
    effects.Add("For # s after a dash, reloading takes no time", [](T& t) {
        t.HoldFire(true);
        t.Give();
        t.Tap(Key::Space);
        Numbers length{0};
        for (; length[0] < 20; length[0] += 1) {
            t.Play(0.9);
            t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
            t.Tap(Letter('R'));
            if (t.Weapon().Get<WeaponAmmoComponent>().ammo == 1) break;
        }
        return length;
    });
    effects.Add("The steam iron lasts # s longer", [](T& t) { return t.Gain(LengthOfSkill); }, "mac10", "cook", 0.1f);
    effects.Add("Stay unseen # s longer, and stun the guests nearby when you reappear.", [](T& t) {
        t.HoldFire(true);
        t.AddGuest({1, 0, 3}, T::Endless, "mob_joe");
        const Numbers longer = t.Gain(LengthOfSkill);
        EXPECT_TRUE(t.PlayUntil([&] { return !T::Room().game.GetGroup<AllOf<StunnedComponent>>().IsEmpty(); }, 1));
        return longer;
    }, "mac10", "detective", 0.1f);
    effects.Add("For # s after he is seen again, he does #% more damage.", [](T& t) {
        const float before = t.ShotDamage();
        t.Give();
        LengthOfSkill(t);
        const float start = T::Now(), after = t.ShotDamage();
        return Numbers{t.LengthOfBuff(BuffType::DamageDealtChange, start), 100 * (after / before - 1)};
    }, "mac10", "detective", 0.15f);
    effects.Add("Fire your sidearm while unseen, for #% more damage.", [](T& t) {
        const float before = t.ShotDamage();
        t.Give();
        t.Tap(Key::MouseRight);
        t.Play(1.5);
        EXPECT_TRUE(T::Hero().Has<InvisibleComponent>());
        const float unseen = t.ShotDamage();
        EXPECT_TRUE(T::Hero().Has<InvisibleComponent>());
        return Numbers{100 * (unseen / before - 1)};
    }, "mauser", "detective");
    effects.Add("A kill with the blade returns its charge, at most every # s.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        std::vector<GameEntity> guests; // out of its reach
        for (int32_t i = 0; i < 36; i++) guests.push_back(t.AddGuest({i % 9 - 4.f, 0, i / 9 + 6.f}, 1, "mob_joe"));
        t.AddGuest({0, 0, 2}, 1, "mob_joe");
        t.Play(1);
        auto& charger = t.Skill(1).Get<ChargerComponent>();
        const auto isFull = [&] { return charger.currentCharges == charger.maxCharges; };
        t.Tap(Key::MouseRight);
        EXPECT_TRUE(t.PlayUntil([&] { return !isFull(); }, 1) && t.PlayUntil(isFull, 1));
        const float first = T::Now();
        charger.currentCharges = 0;
        const Ref<DamageRef> blade = t.reference->Get<KatanaSkillRef>(EntityRefId("skill_katana"))->damageRef;
        for (size_t i = 0; i < guests.size() && charger.currentCharges == 0; i++) {
            Gameplay::CreateDamageEventEntity(
                T::Room(), T::IdOf(T::Hero()), T::IdOf(guests[i]), blade->tags, nullptr, blade);
            t.Play(0.1);
        }
        return Numbers{T::Now() - first};
    }, "mac10", "secretary");
    effects.Add("The blade strikes again, for #% damage.", [](T& t) {
        t.HoldFire(true);
        t.target = t.AddGuest({0, 0, 2}, T::Endless, "mob_thething");
        t.Play(1);
        t.Give();
        t.Tap(Key::MouseRight);
        t.Play(3);
        t.countsCriticals = true;
        const auto hits = t.Hits(0, t.target, false);
        return hits.size() < 2 ? Numbers{} : Numbers{100 * hits[1].damage / hits[0].damage};
    }, "mac10", "secretary");
    effects.Add("Each strike sends a cutting wave ahead.", [](T& t) {
        t.HoldFire(true);
        const GameEntity far = t.AddGuest({0, 0, 9}, T::Endless, "mob_thething");
        t.Play(1);
        t.Give();
        t.Tap(Key::MouseRight);
        t.Play(2);
        t.countsCriticals = true;
        return Numbers{float(!t.Hits(0, far, false).empty())};
    }, "mac10", "secretary");
    effects.Add("The blade goes through shields, and does #% more damage to a lone guest.", [](T& t) {
        const auto strike = [&] {
            t.Play(2);
            const int32_t first = t.log->events.Count();
            t.Tap(Key::MouseRight);
            t.Play(1);
            t.countsCriticals = true;
            return t.Hits(first, t.target, false).at(0).damage;
        };
        t.HoldFire(true);
        t.target = t.AddGuest({0, 0, 2}, T::Endless, "mob_thething");
        const float before = strike();
        t.Give();
        return Numbers{100 * (strike() / before - 1)};
    }, "mac10", "secretary");
    effects.Add("Flames reach # m further.", [](T& t) {
        const auto reach = [&] {
            float farthest = 0;
            t.Tap(Key::MouseRight);
            t.PlayUntil([&] {
                for (const GameEntity flame : T::Room().game.GetGroup<AllOf<FlameBallComponent>>())
                    farthest = std::max(farthest, flame.Get<FlameBallComponent>().distanceTravelled);
                return false;
            }, 6);
            return farthest;
        };
        const float before = reach();
        T::Skill(1).Get<ChargerComponent>().currentCharges = 1;
        t.Give();
        return Numbers{reach() - before};
    }, "mac10", "cook", 0.2f);
    effects.Add("Aim at the guests' feet: your flames set the floor on fire, every # s.", [](T& t) {
        t.Give();
        t.input.MouseMoveBy({0, -350});
        t.Play(0.2);
        t.Tap(Key::MouseRight);
        Numbers times;
        int32_t last = 0;
        for (float time = 0; time < 5; time += 0.05f) {
            t.Step();
            const int32_t count = T::Room().game.GetGroup<AllOf<DamageZoneComponent>>().Count();
            if (count > std::exchange(last, count)) times.push_back(time);
        }
        return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0]};
    }, "mac10", "cook", 0.35f);
    effects.Add("You drop exploding bars of soap, # m apart; at most #.", [](T& t) {
        Gameplay::GetTransform(T::Hero()).position({0, 0.1f, 0});
        t.Play(0.1);
        t.Give();
        const GameGroup mines = T::Room().game.GetGroup<AllOf<MineComponent>>();
        float first = -1, spacing = 0;
        for (float walked = 0; walked < 140; walked += 0.25f) {
            // To and fro through the hall.
            const float z = std::fmod(walked, 40.0f);
            Gameplay::GetTransform(T::Hero()).position({0, 0.1f, z < 20 ? z : 40 - z});
            t.Step();
            if (mines.Count() == 1 && first < 0) first = walked;
            if (mines.Count() == 2 && spacing == 0) spacing = walked - first;
        }
        t.Play(1);
        return Numbers{spacing, float(mines.Count())};
    }, "mac10", "survivor", 0.1f);
    effects.Add("Exploding soap leaves # smaller bars.", [](T& t) {
        t.HoldFire(true);
        Gameplay::AddAbilityLevel(T::Room(), t.reference->Get<AbilityRef>(EntityRefId("ability_wet_floor"))->levels[0]);
        t.Give();
        const GameGroup mines = T::Room().game.GetGroup<AllOf<MineComponent>>();
        EXPECT_EQ(mines.Count(), 1);
        t.AddGuest({0.5f, 0, 0.5f});
        t.PlayUntil([&] { return mines.IsEmpty(); }, 3);
        t.PlayUntil([&] { return !mines.IsEmpty(); }, 1);
        return Numbers{float(mines.Count())};
    });
    effects.Add("Grenades burst into # more, each with #% of the damage.", [](T& t) {
        t.Give();
        ThrowGrenade(t);
        int32_t count = 0;
        float fraction = 0;
        t.PlayUntil([&] {
            count = 0;
            for (const GameEntity grenade : T::Room().game.GetGroup<AllOf<ProjectileComponent>>())
                if (const auto& data = *grenade.Get<ProjectileComponent>().projectileData; data.isSecondary) {
                    count++;
                    fraction = data.damageCoef.value_or(1);
                }
            return count > 0;
        }, 8);
        return Numbers{float(count), 100 * fraction};
    });
    effects.Add("Your grenades set the floor on fire, and stun.", [](T& t) {
        t.HoldFire(true);
        const GameEntity guest = t.AddGuest({0, 0, 6}, T::Endless, "mob_joe");
        t.Give();
        ThrowGrenade(t);
        const bool stuns = t.PlayUntil([&] { return guest.Has<StunnedComponent>(); }, 6);
        return Numbers{float(
            stuns && t.PlayUntil([] { return !T::Room().game.GetGroup<AllOf<DamageZoneComponent>>().IsEmpty(); }, 1))};
    });
    effects.Add("Grenades pull in the guests within # m before they explode.", [](T& t) {
        t.HoldFire(true);
        t.Give();
        ThrowGrenade(t);
        const GameGroup whirls = T::Room().game.GetGroup<AllOf<SingularityPointComponent>>();
        t.PlayUntil([&] { return !whirls.IsEmpty(); }, 6);
        if (whirls.IsEmpty()) return Numbers{};
        const Vector3 center = (*whirls.begin()).Get<SingularityPointComponent>().position;
        std::vector<std::pair<GameEntity, float>> guests;
        for (float distance = 2; distance < 9; distance += 0.5f) {
            const GameEntity guest =
                t.AddGuest(center - T::HeroPosition() + Vector3{0, 0, distance}, T::Endless, "mob_rat");
            guests.emplace_back(guest, Distance(Gameplay::GetPosition(guest), center));
        }
        t.Play(0.6);
        float farthest = 0;
        for (const auto& [guest, before] : guests)
            if (Distance(Gameplay::GetPosition(guest), center) < before - 0.2f) farthest = std::max(farthest, before);
        return Numbers{farthest};
    }, "mac10", "survivor", 0.2f);
    effects.Add("When a guest comes within # m, all nearby are stunned for # s, at most every # s.", [](T& t) {
        t.HoldFire(true);
        const GameEntity guest = t.AddGuest({0, 0, 8}, T::Endless, "mob_joe");
        t.Play(1);
        t.Give();
        const auto isStunned = [&] { return guest.Has<StunnedComponent>(); };
        float distance = 8;
        for (; distance > 1 && !isStunned(); distance -= 0.1f) {
            Gameplay::GetTransform(guest).position(T::HeroPosition() + Vector3{0, 0, distance});
            t.Step();
        }
        const float start = T::Now();
        t.PlayUntil([&] { return !isStunned(); }, 5);
        const float length = T::Now() - start;
        t.PlayUntil(isStunned, 20);
        return Numbers{distance, length, T::Now() - start};
    }, "mac10", "survivor", 0.15f);
    effects.Add("Every # guests you kill in a room are worth a grenade, thrown at once.", [](T& t) {
        t.Give();
        for (float kills = 1; kills < 20; kills++) {
            t.Slay();
            if (t.PlayUntil([] { return !T::Room().game.GetGroup<AllOf<ProjectileComponent>>().IsEmpty(); }, 0.6))
                return Numbers{kills};
        }
        return Numbers{};
    });
    effects.Add(
        "Your flames come closer together, for #% more damage. Underfloor heating burns sooner, too.", [](T& t) {
        t.Target(3);
        const float flames = CountFlames(t), before = DamageOfFlames(t);
        t.Give();
        EXPECT_GT(CountFlames(t), flames * 1.1f);
        const GameEntity floor = Gameplay::CreateDamageZone(
            t.Room(), t.Hero(), t.reference->Get<DamageZoneRef>(EntityRefId("zone_hero_fire")), t.HeroPosition());
        t.Step();
        EXPECT_GT(floor.Get<VfxScaleComponent>().scaleFactor, 1) << "It shows in the burning floor.";
        return Numbers{(DamageOfFlames(t) / before - 1) * 100};
    }, "mac10", "cook");
    effects.Add("Your flames do #% more damage, and leave acid behind.", [](T& t) {
        t.Target(3);
        const float before = DamageOfFlames(t);
        t.Give();
        const float after = DamageOfFlames(t);
        return HasEffect(t.target, "effect_acid") ? Numbers{(after / before - 1) * 100} : Numbers{};
    }, "mac10", "cook");
    for (Effect& effect : effects)
        effect.needsSkill = effect.IsOfGrenades() || effect.hero != std::string_view("survivor");
    return effects;
}
