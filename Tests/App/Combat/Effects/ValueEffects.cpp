#include "App/Combat/Effects/EffectTest.h"

namespace {

float CriticalBonus(T& t) {
    const auto hits = t.Shoot(200);
    return std::ranges::max(hits, {}, &T::Hit::criticalBonus).criticalBonus;
}

float CriticalShare(T& t) {
    const auto hits = t.Shoot(1500);
    return 100.f * std::ranges::count_if(hits, [](const T::Hit& hit) { return hit.criticalBonus > 0; }) / hits.size();
}

float MaxHealth(T& t) { return t.Hero().Get<HealthComponent>().maxHealth; }

float GreatestStock(T& t) {
    float sum = 0;
    for (const AmmoState& stock : t.Hero().Get<AmmoStatesComponent>().ammoStates) sum += stock.maxAmount;
    return sum;
}

float Healing(T& t) {
    t.SetHeroHealth(0.5f);
    const float before = t.Hero().Get<HealthComponent>().health;
    const EventsEntity heal = t.Room().events.CreateEntity();
    heal.Add<HealEventComponent>(t.IdOf(t.Hero()), 1000.f, HUDVFXType::None, SoundAssetId(), true);
    t.Step();
    if (heal) heal.Destroy();
    return t.Hero().Get<HealthComponent>().health - before;
}

float DashCooldown(T& t) { return t.Skill(0).Get<ChargerComponent>().chargeDuration; }

float DashCharges(T& t) { return t.Skill(0).Get<ChargerComponent>().maxCharges; }

float SecondSkillCharges(T& t) { return t.Skill(1).Get<ChargerComponent>().maxCharges; }

} // namespace

Effects ValueEffects() {
    Effects effects;
    effects.Add("Attack +#%", [](T& t) { return t.Rise(&T::ShotDamage); });
    effects.Add("Damage +#%.", [](T& t) { return t.Rise(&T::ShotDamage); });
    effects.Add("You learn fast. Damage +#%.", [](T& t) { return t.Rise(&T::ShotDamage); });
    effects.Add("Everybody: attack +#%", [](T& t) { return t.Rise(&T::ShotDamage); });
    effects.Add("Your damage: #%.", [](T& t) { return t.Rise(&T::ShotDamage); });
    // Also those of a lent weapon, whose stock has no end.
    effects.Add("Shells do #% more damage.", [](T& t) { return t.Rise(&T::ShotDamage); }, "classic_shotgun_lent");
    effects.Add("Fires #% faster", [](T& t) { return t.Rise(&T::RateOfFire); }, "mac10", "survivor", 0.1f);
    effects.Add("Fires #% faster.", [](T& t) { return t.Rise(&T::RateOfFire); }, "mac10", "survivor", 0.1f);
    effects.Add(
        "Chance of critical hits +#%", [](T& t) { return t.Gain(CriticalShare); }, "carousel", "survivor", 0.4f);
    effects.Add(
        "Chance of critical hits +#%.", [](T& t) { return t.Gain(CriticalShare); }, "carousel", "survivor", 0.4f);
    effects.Add(
        "The extra damage of critical hits grows by #%.", [](T& t) { return t.Rise(CriticalBonus); }, "bellringer");
    effects.Add("Moves #% faster", [](T& t) { return t.Rise(&T::WalkingSpeed); });
    effects.Add("You move #% faster.", [](T& t) { return t.Rise(&T::WalkingSpeed); });
    effects.Add("Health +#%", [](T& t) { return t.Rise(MaxHealth); });
    effects.Add("Health +#%.", [](T& t) { return t.Rise(MaxHealth); });
    effects.Add("Everybody: health +#%", [](T& t) { return t.Rise(MaxHealth); });
    effects.Add("Your health: #%.", [](T& t) { return t.Rise(MaxHealth); });
    effects.Add("Health +#", [](T& t) { return t.Gain(MaxHealth); });
    effects.Add("Damage received #%", [](T& t) { return t.Rise(&T::DamageTaken); });
    effects.Add("You take #% less damage.", [](T& t) { return t.Fall(&T::DamageTaken); });
    effects.Add("Coffee heals #% more", [](T& t) { return t.Rise(Healing); });
    effects.Add("Coffee heals #% more.", [](T& t) { return t.Rise(Healing); });
    effects.Add("Magazines hold #% more", [](T& t) { return t.Rise(&T::ClipSize); }, "carousel");
    effects.Add("Magazines hold #% more.", [](T& t) { return t.Rise(&T::ClipSize); }, "carousel");
    effects.Add("The magazine holds #% more.", [](T& t) { return t.Rise(&T::ClipSize); }, "carousel");
    // The hero can carry so much more, and finds it at the start of each room.
    effects.Add("Ammunition +#%", [](T& t) {
        AmmoState& stock = T::Hero().Get<AmmoStatesComponent>().ammoStates[1];
        stock.amount = stock.maxAmount;
        const Numbers greatest = t.Rise(GreatestStock);
        EXPECT_EQ(stock.amount, stock.maxAmount);
        return greatest;
    });
    effects.Add("Dash cooldown #%.", [](T& t) { return t.Rise(DashCooldown); });
    effects.Add("Cooldown of all skills #%.", [](T& t) { return t.Rise(DashCooldown); });
    effects.Add("Dashes in a row: +#.", [](T& t) { return t.Gain(DashCharges); });
    effects.Add("Health and attack +#%", [](T& t) {
        const float health = MaxHealth(t), damage = t.ShotDamage();
        t.Give();
        EXPECT_NEAR(t.ShotDamage() / damage, MaxHealth(t) / health, 0.001f);
        return Numbers{100 * (MaxHealth(t) / health - 1)};
    });
    effects.Add("One more dash in a row", [](T& t) { return t.Gain(DashCharges); });
    effects.Add("One more grenade.", [](T& t) { return t.Gain(SecondSkillCharges); });
    return effects;
}
