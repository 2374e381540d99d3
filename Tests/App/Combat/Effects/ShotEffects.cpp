#include "App/Combat/Effects/EffectTest.h"

namespace {

void SetHealth(GameEntity character, float fraction) {
    auto& health = character.Get<HealthComponent>();
    health.health = health.maxHealth * fraction;
}

// How many of a hundred hits have an effect.
float ShareOfHits(T& t, const std::function<int32_t()>& countNew, int32_t hits = 300) {
    int32_t count = 0;
    t.Target();
    const int32_t first = t.log->events.Count();
    t.HoldFire(false);
    t.PlayUntil([&] {
        t.Load();
        count += countNew();
        return std::ssize(t.Hits(first, t.Target())) >= hits;
    }, 0.3 * hits);
    t.HoldFire(true);
    return 100.f * count / hits;
}

// The same for a weapon that fires 300 rounds a minute: others have the effect as often in a minute.
float ChanceOf(T& t, const std::function<int32_t()>& countNew) {
    const auto& config = *t.Weapon().Get<WeaponConfigComponent>().weaponConfig;
    return ShareOfHits(t, countNew) * config.GetValue(WeaponStats::rateForAbility);
}

float Interval(const std::vector<T::Hit>& hits) {
    return hits.size() < 2 ? 0 : (hits.back().time - hits.front().time) / (hits.size() - 1);
}

// Hits of the last rounds of a magazine.
std::vector<T::Hit> EmptyMagazine(T& t, int32_t rounds) {
    t.Target();
    t.Weapon().Get<WeaponAmmoComponent>().ammo = rounds;
    const int32_t first = t.log->events.Count();
    t.HoldFire(false);
    t.PlayUntil([&] { return t.Weapon().Get<WeaponAmmoComponent>().ammo == 0; }, 10);
    t.HoldFire(true);
    t.Play(0.6);
    return t.Hits(first, {});
}

float HitsPerRound(T& t) {
    int32_t rounds = 0;
    const int32_t first = t.log->events.Count();
    t.Target();
    t.HoldFire(false);
    t.PlayUntil([&] {
        auto& ammo = t.Weapon().Get<WeaponAmmoComponent>();
        rounds += ammo.clipSize - std::exchange(ammo.ammo, ammo.clipSize);
        return rounds >= 600;
    }, 400);
    t.HoldFire(true);
    t.Play(1);
    return float(t.Hits(first, t.target).size()) / rounds;
}

Numbers RiseBelowHealth(T& t) {
    const float before = t.ShotDamage();
    t.Give();
    for (float fraction = 0.95f; fraction > 0; fraction -= 0.05f) {
        t.SetHeroHealth(fraction - 0.001f);
        t.Play(0.1);
        if (const float damage = t.ShotDamage(); damage > before * 1.01f)
            return {100 * fraction, 100 * (damage / before - 1)};
    }
    return {};
}

Numbers Penetrations(T& t) {
    t.Target(2.5f);
    for (int32_t i = 1; i < 8; i++) t.AddGuest({0, 0, 2.5f + 1.6f * i}, T::Endless, "boss_cold_store");
    t.Play(2);
    t.Give();
    Gameplay::AddAbilityLevel(t.Room(), t.reference->Get<AbilityRef>(EntityRefId("ability_closing_time"))->levels[0]);
    t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
    t.Play(0.1);
    const auto hits = EmptyMagazine(t, 1);
    for (const T::Hit& hit : hits) EXPECT_FLOAT_EQ(hit.damage, hits[0].damage) << "A bonus counts once.";
    return {float(hits.size() - 1)};
}

Numbers Splinters(T& t) {
    t.AddCrowd(8);
    t.Give();
    const auto whole = EmptyMagazine(t, 1);
    float damage = 0;
    for (const T::Hit& hit : whole)
        if (hit.targetId != t.IdOf(t.target)) damage = hit.damage;
    return {float(t.CountHit(0, true) - 1), 100 * damage / whole.at(0).damage};
}

template<class Component> Numbers ShareOfKills(T& t) {
    constexpr int32_t kills = 200;
    t.Give();
    const auto group = t.Room().game.GetGroup<AllOf<Component>>();
    int32_t count = 0;
    for (int32_t i = 0; i < kills; i++) {
        t.Slay(8);
        count += !group.IsEmpty();
        std::vector<GameEntity> found;
        for (const GameEntity each : group) found.push_back(each);
        for (const GameEntity each : found) each.Set<ToDeleteComponent>(true);
        t.Step();
    }
    return {100.f * count / kills};
}

Numbers LoadedByAKill(T& t, const char* kind = "mob_simpletank") {
    t.Give();
    const GameEntity guest = t.AddGuest({0, 0, 3}, 1, kind);
    auto& ammo = t.Weapon().Get<WeaponAmmoComponent>();
    ammo.ammo = 10;
    const int32_t first = t.log->events.Count();
    t.HoldFire(false);
    t.PlayUntil([&] { return !guest || guest.Has<DeadComponent>(); }, 5);
    t.HoldFire(true);
    t.Play(0.2);
    return {100.f * (t.Weapon().Get<WeaponAmmoComponent>().ammo - 10 + t.Hits(first, {}).size()) / t.ClipSize()};
}

auto CountNewStuns(T& t) {
    return [&t, last = EntityId{}]() mutable {
        if (!t.Target().Has<StunnedComponent>()) return 0;
        return int32_t(std::exchange(last, t.target.Get<StunnedComponent>().timerEntityId) != last);
    };
}

float LengthOfAStun(T& t) {
    t.Play(4);
    t.HoldFire(false);
    t.PlayUntil([&] { return t.Load(), t.target.Has<StunnedComponent>(); }, 60);
    t.HoldFire(true);
    float time = 0;
    t.PlayUntil([&] { return time += t.frameTime, !t.target.Has<StunnedComponent>(); }, 20);
    return time;
}

Numbers Stuns(T& t) {
    t.Give();
    const float chance = ChanceOf(t, CountNewStuns(t));
    return {chance, LengthOfAStun(t)};
}

float WidthOfPuddle(T& t) {
    const GameEntity zone = Gameplay::CreateDamageZone(
        t.Room(), t.Hero(), t.reference->Get<DamageZoneRef>(EntityRefId("zone_soap")), t.HeroPosition());
    return zone.Get<DamageZoneComponent>().radius;
}

// The farthest guest whom a shot at another one hurts.
float WidthOfExplosion(T& t) {
    if (!t.target) {
        t.Target(10);
        const Vector3 direction{0.8f, 0, 0.6f}; // away from the near wall
        for (float distance = 1; distance < 6; distance += 0.1f)
            t.AddGuest(Vector3{0, 0, 10} + direction * distance, T::Endless, "mob_rat");
        t.Play(1);
    }
    const int32_t first = t.log->events.Count();
    t.Shoot(1);
    t.Play(0.2);
    t.countsCriticals = true;
    float farthest = 0;
    for (const T::Hit& hit : t.Hits(first, {}))
        farthest =
            std::max(farthest, Distance(Gameplay::GetPosition(t.Room().game.Find<EntityIdComponent>(hit.targetId)),
                                   Gameplay::GetPosition(t.target)));
    return farthest;
}

float Spread(T& t) {
    const auto& spread = t.Weapon().Get<WeaponSpreadComponent>();
    return spread.currentSpread * spread.buffMultiplier;
}

// How far a shot lifts the view.
float Recoil(T& t) {
    auto& multiplier = t.Match().Get<MiscParamsComponent>().recoilMultiplier;
    multiplier += 1;
    float highest = 0;
    t.Target();
    t.Play(2);
    t.HoldFire(false);
    for (int32_t i = 0; i < 12; i++) {
        t.Load();
        t.Step();
        highest = std::max(highest, std::abs(t.Hero().Get<WeaponRecoilComponent>().recoilTargetAngle));
    }
    t.HoldFire(true);
    t.Play(2);
    multiplier -= 1;
    return highest;
}

} // namespace

Effects ShotEffects() {
    Effects effects;
    effects.Add("#% chance to set a guest on fire.", [](T& t) {
        t.Give();
        return Numbers{ChanceOf(t, T::CountFires)};
    }, "valets", "survivor", 0.2f);
    effects.Add("#% of its hits set a guest on fire.", [](T& t) {
        t.Give();
        return Numbers{ShareOfHits(t, T::CountFires, 1000)};
    }, "mac10", "survivor", 0.25f);
    effects.Add("#% chance to fire a second shot for free.", [](T& t) {
        t.Give();
        return Numbers{100 * (HitsPerRound(t) - 1)};
    }, "mac10", "survivor", 0.25f);
    effects.Add("#% chance to fire a second bottle for free.", [](T& t) {
        t.Give();
        return Numbers{100 * (HitsPerRound(t) - 1)};
    }, "sommelier", "survivor", 0.25f);
    effects.Add("Two more shots fan out, each with #% of the damage.", [](T& t) {
        const GameEntity beside = t.AddGuest({1.47f, 0, 12}, T::Endless, "boss_cold_store");
        t.Target(12);
        const float whole = t.ShotDamage();
        t.Give();
        return Numbers{100 * t.Shoot(1, beside).at(0).damage / whole};
    }, "nightwatch");
    effects.Add("Missed shots ricochet into a guest for #% damage.", [](T& t) {
        // Near enough to the wall that a shot has some way left when it bounces off.
        Gameplay::GetTransform(T::Hero()).position({0, 0.1f, 10});
        t.target = t.AddGuest({0, 0, 12}, T::Endless, "mob_joe");
        const GameEntity beside = t.AddGuest({4, 0, 13});
        t.Play(1);
        const float whole = t.ShotDamage();
        t.Give();
        return Numbers{100 * t.Shoot(1, beside).at(0).damage / whole};
    });
    effects.Add("Bullets splinter into # more, each with #% of the damage.", [](T& t) { return Splinters(t); });
    effects.Add("Icicles splinter into # more, for #% damage.", [](T& t) { return Splinters(t); });
    effects.Add("#% chance that a hit explodes for #% damage.", [](T& t) {
        const float whole = t.ShotDamage();
        t.Give();
        auto hits = t.Shoot(600);
        std::erase_if(hits, [&](const T::Hit& hit) { return hit.damage > whole * 0.99f; });
        return Numbers{100.f * hits.size() / (600 - hits.size()), 100 * hits.at(0).damage / whole};
    }, "mac10", "survivor", 0.25f);
    effects.Add("Hits finish off a guest with less than #% health.", [](T& t) {
        t.Give();
        for (float fraction = 0.5f; fraction > 0; fraction -= 0.01f) {
            SetHealth(t.Target(), fraction);
            t.Shoot(1);
            t.Play(0.1);
            if (!t.target || t.target.Has<DeadComponent>()) return Numbers{fraction * 100};
        }
        return Numbers{0};
    }, "carousel");
    effects.Add("Up to #% more damage to guests nearby.", [](T& t) { return t.Target(2.5f), t.Rise(&T::ShotDamage); });
    effects.Add("Up to #% more damage to distant guests.", [](T& t) { return t.Target(18), t.Rise(&T::ShotDamage); },
        "nightwatch");
    effects.Add("#% more damage for each other guest near the one you hit.", [](T& t) {
        t.AddGuest({2, 0, 5});
        t.AddGuest({-2, 0, 5});
        return Numbers{t.Rise(&T::ShotDamage)[0] / 2};
    });
    effects.Add("#% more damage to guests at full health.", [](T& t) { return t.Rise(&T::ShotDamage); });
    effects.Add("The last # rounds of a magazine do #% more damage.", [](T& t) {
        t.Give();
        const auto hits = EmptyMagazine(t, 10);
        const float whole = hits.at(0).damage;
        const int32_t stronger =
            std::ranges::count_if(hits, [&](const T::Hit& hit) { return hit.damage > whole * 1.01f; });
        return Numbers{float(stronger), 100 * (hits.back().damage / whole - 1)};
    });
    effects.Add("While you stand still, fire #% faster.", [](T& t) { return t.Rise(&T::RateOfFire); });
    effects.Add("After a kill, fire #% faster for # s.", [](T& t) {
        const float before = t.RateOfFire();
        t.Give();
        t.Slay();
        const float rate = t.RoundsIn(2.4f) / 2.4f;
        t.Play(5);
        const float kill = t.Slay();
        return Numbers{100 * (rate / before - 1), t.LengthOfBuff(BuffType::WeaponSpeed, kill)};
    }, "mac10", "survivor", 0.12f);
    effects.Add("After you begin to reload, fire #% faster for # s.", [](T& t) {
        const float before = t.RateOfFire();
        t.Give();
        t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
        const float start = T::Now();
        t.Tap(Letter('R'));
        const float length = t.LengthOfBuff(BuffType::WeaponSpeed, start);
        t.Weapon().Get<WeaponAmmoComponent>().ammo = 1;
        t.Tap(Letter('R'));
        t.Play(1.8);
        return Numbers{100 * (t.RoundsIn(1.6f) / 1.6f / before - 1), length};
    }, "valets", "survivor", 0.12f);
    effects.Add("Below #% health, do #% more damage.", [](T& t) { return RiseBelowHealth(t); });
    effects.Add("Below #% health: damage +#%.", [](T& t) { return RiseBelowHealth(t); });
    effects.Add("Every # s, your hits drop chandeliers on guests for #% damage.", [](T& t) {
        t.countsCriticals = true;
        t.target = t.AddGuest({0, 0, 4}, T::Endless, "mob_joe");
        t.Play(1);
        const float whole = t.ShotDamage();
        t.Give();
        Numbers times, percents;
        for (const T::Hit& hit : t.Shoot(20))
            if (const float percent = 100 * hit.damage / whole; std::abs(percent - 100) > 1) {
                times.push_back(hit.time);
                percents.push_back(percent);
            }
        return times.size() < 2 ? Numbers{} : Numbers{times[1] - times[0], percents[0]};
    }, "nightwatch", "survivor", 0.2f);
    effects.Add("Every # s a grenade falls on a guest ahead.", [](T& t) {
        t.HoldFire(true);
        t.Target(8);
        t.Give();
        t.Play(35);
        return Numbers{Interval(t.Hits(0, t.target, false))};
    });
    effects.Add("#% chance that a guest you kill leaves a grenade.",
        [](T& t) { return ShareOfKills<ProjectileComponent>(t); }, "carousel", "survivor", 0.4f);
    effects.Add("#% chance that a kill opens a whirlpool that pulls guests in.",
        [](T& t) { return ShareOfKills<SingularityPointComponent>(t); }, "carousel", "survivor", 0.4f);
    effects.Add("Shots go through # more guest.", [](T& t) { return Penetrations(t); });
    effects.Add("Shots go through # more guests.", [](T& t) { return Penetrations(t); });
    effects.Add(
        "#% chance to stun a guest (not a boss) for # s.", [](T& t) { return Stuns(t); }, "valets", "survivor", 0.2f);
    effects.Add("#% of its hits freeze a guest (not a boss) for # s.", [](T& t) {
        t.Give();
        const float share = ShareOfHits(t, CountNewStuns(t));
        return Numbers{share, LengthOfAStun(t)};
    }, "icebox", "survivor", 0.2f);
    effects.Add("#% chance to stun a guest (not a boss) for # s, and up to #% more damage to guests nearby.", [](T& t) {
        constexpr int32_t shots = 200;
        t.Target(2.5f);
        const float rise = t.Rise(&T::ShotDamage)[0];
        auto count = CountNewStuns(t);
        int32_t fired = 0, stuns = 0;
        t.HoldFire(false);
        t.PlayUntil([&] {
            fired += t.ClipSize() - t.Weapon().Get<WeaponAmmoComponent>().ammo;
            t.Load();
            stuns += count();
            return fired >= shots;
        }, 300);
        t.HoldFire(true);
        return Numbers{100.f * stuns / shots, LengthOfAStun(t), rise};
    }, "classic_shotgun", "survivor", 0.2f);
    effects.Add("#% chance to slow a guest by #%.", [](T& t) {
        t.Give();
        float slower = 0;
        const float chance = ChanceOf(t, [&] {
            if (!t.Target().Has<SlowdownComponent>()) return 0;
            slower = 100 * (1 - t.target.Get<SlowdownComponent>().slowdownCoef);
            t.target.Remove<SlowdownComponent>();
            return 1;
        });
        return Numbers{chance, slower};
    }, "valets", "survivor", 0.2f);
    effects.Add("Each kill loads #% of the magazine.", [](T& t) { return LoadedByAKill(t); }, "carousel");
    effects.Add("Each kill puts #% back into the magazine.", [](T& t) { return LoadedByAKill(t); }, "carousel");
    effects.Add("A headshot that kills refills the magazine.", [](T& t) {
        LoadedByAKill(t, "mob_joe");
        return Numbers{t.Weapon().Get<WeaponAmmoComponent>().ammo / t.ClipSize()};
    }, "carousel");
    effects.Add("Spread and recoil are #% lower.", [](T& t) {
        const float recoil = Recoil(t), spread = Spread(t);
        t.Give();
        EXPECT_NEAR(Recoil(t) / recoil, Spread(t) / spread, 0.1f);
        return Numbers{100 * (1 - Spread(t) / spread)};
    });
    effects.Add("Fires #% faster, with #% less recoil and spread.", [](T& t) {
        const float recoil = Recoil(t), spread = Spread(t);
        const Numbers faster = t.Rise(&T::RateOfFire);
        EXPECT_NEAR(Recoil(t) / recoil, Spread(t) / spread, 0.1f);
        return Numbers{faster[0], 100 * (1 - Spread(t) / spread)};
    }, "concierge", "survivor", 0.35f);
    effects.Add("Every #th shot is critical.", [](T& t) {
        t.Give();
        Numbers places;
        const auto hits = t.Shoot(40);
        for (size_t i = 0; i < hits.size(); i++)
            if (hits[i].criticalBonus > 0) places.push_back(i);
        float period = 0; // some shots in between are critical by themselves
        for (size_t i = 1; i < places.size(); i++) period = std::max(period, places[i] - places[i - 1]);
        return Numbers{period};
    });
    effects.Add("Charges #% faster.", [](T& t) { return t.Rise(&T::RateOfFire); }, "operator", "survivor", 0.3f);
    effects.Add("#% more damage, and #% more to elemental shields.", [](T& t) {
        const Ref<ElementalDamageTagRef> tag =
            t.reference->Get<ElementalDamageTagRef>(EntityRefId("damage_tag_lightning"));
        const Ref<ElementalShieldRef> shield = t.reference->Get<ElementalShieldRef>(EntityRefId("shield_fire"));
        const auto damage = [&] {
            t.target.Replace<ElementalShieldComponent>(T::Endless, T::Endless, 0.f, shield, tag);
            t.Shoot(1);
            return T::Endless - t.target.Get<ElementalShieldComponent>().hp;
        };
        const float weapon = t.ShotDamage(), before = damage();
        t.Give();
        const float more = damage() / before - 1;
        t.target.Remove<ElementalShieldComponent>();
        return Numbers{100 * (t.ShotDamage() / weapon - 1), 100 * more};
    }, "bellringer");
    effects.Add("Each bolt bursts into # more, for #% damage.", [](T& t) {
        t.Give();
        t.Target();
        int32_t most = 0;
        float fraction = 0;
        t.HoldFire(false);
        for (float time = 0; time < 1.5f; time += 0.05f) {
            t.Step();
            int32_t count = 0;
            for (const GameEntity bolt : T::Room().game.GetGroup<AllOf<MissileComponent, WeaponShotDataComponent>>())
                if (const auto& shot = *bolt.Get<WeaponShotDataComponent>().weaponShotData; shot.isSecondaryShot) {
                    count++;
                    fraction = shot.baseDamageCoef;
                }
            most = std::max(most, count);
        }
        return Numbers{float(most), 100 * fraction};
    }, "operator");
    effects.Add("Explosions and puddles are #% wider.", [](T& t) {
        const float puddle = WidthOfPuddle(t), explosion = WidthOfExplosion(t);
        t.Give();
        EXPECT_NEAR(WidthOfExplosion(t) / explosion, WidthOfPuddle(t) / puddle, 0.15f);
        return Numbers{100 * (WidthOfPuddle(t) / puddle - 1)};
    }, "sommelier");
    effects.Add(
        "Explosions are #% wider.", [](T& t) { return t.Rise(WidthOfExplosion); }, "sommelier", "survivor", 0.2f);
    effects.Add("While there are # guests or more, your shots cost nothing.", [](T& t) {
        t.Target();
        t.Give();
        auto& ammo = t.Weapon().Get<WeaponAmmoComponent>();
        for (float count = 1; count < 15; count++) {
            t.HoldFire(false);
            ammo.ammo = 20;
            t.Play(0.5);
            t.HoldFire(true);
            if (ammo.ammo == 20) return Numbers{count};
            t.AddGuest({3, 0, 8});
            t.Play(0.1);
        }
        return Numbers{};
    });
    effects.Add("Damage held back by guests' shields: #%.", [](T& t) {
        const float whole = t.ShotDamage();
        t.target.Add<ElementalShieldComponent>(T::Endless, T::Endless, 0.f,
            t.reference->Get<ElementalShieldRef>(EntityRefId("shield_fire")),
            t.reference->Get<ElementalDamageTagRef>(EntityRefId("damage_tag_fire")));
        const float before = whole - t.ShotDamage();
        t.Give();
        return Numbers{100 * ((whole - t.ShotDamage()) / before - 1)};
    });
    return effects;
}
