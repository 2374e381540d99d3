#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Player.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Match/MatchTest.h"
#include "Physics/Collider.h"
#include "Physics/Rigidbody.h"
#include "Scene/Application.h"
#include "Types/Curve.h"
#include "Utils/Scene/LayerConsts.h"

namespace {

using Part = CharacterBodyPartType;

struct ExplosionTest : MatchTest {
    Collider& Add(Vector3 position, int32_t layer, float radius = 0.1f) {
        SceneObject& root = application.ActiveScene().Add("Body");
        root.layer(layer);
        root.transform.position(position);
        auto& collider = root.AddComponent<Collider>();
        collider.radius(radius);
        return collider;
    }
    Collider& Limb(GameEntity character, Part part, Vector3 position) {
        Collider& limb = Add(position, Common::LayerConsts::BodyPartsLayer);
        limb.Object().AddComponent<ViewCharacterId>().entityCharacterId = Id(character);
        limb.Object().AddComponent<CharacterBodyPartInfo>().characterBodyPartType = part;
        return limb;
    }
    void Explode(std::shared_ptr<WeaponShotData> shot = nullptr, Collider* struck = nullptr,
        std::optional<EntityId> caster = {}) {
        auto data = std::make_shared<ProjectileData>();
        data->damageRef = &damage;
        data->projectileDamageCurve = std::make_shared<Curve>(List<CurveKey>{{0, 1, -1, -1}, {1, 0, -1, -1}});
        std::optional<RaycastHit> hit;
        if (struck) hit.emplace().collider = struck;
        CreateSphereDamageInvokeEventEntity(contexts.events,
            {.casterId = caster.value_or(Id(hero)), .projectileData = data, .damageRadius = 4, .hitData = hit},
            std::move(shot));
    }
    // What the next explosion takes from the character; it is hurt in the pass after that.
    float LossOf(GameEntity character, Collider* struck = nullptr) {
        Explode(nullptr, struck);
        return Loss(character) + Loss(character);
    }

    Application application;
};

} // namespace

TEST_F(ExplosionTest, HurtsByTheNearestPartThatItSees) {
    Limb(bot, Part::Body, {0, 0, 3});
    EXPECT_NEAR(LossOf(bot), 7.5, 0.01);
    Limb(bot, Part::Body, {0, 2, 0});
    EXPECT_NEAR(LossOf(bot), 15, 0.01);
    Collider& head = Limb(bot, Part::Head, {1, 0, 0});
    EXPECT_NEAR(LossOf(bot), 15, 0.01);
    EXPECT_NEAR(LossOf(bot, &head), 22.5, 0.01);
    Add({0, 1, 0}, Common::LayerConsts::ShootColliderLayer, 0.5f);
    EXPECT_NEAR(LossOf(bot), 7.5, 0.01);
}

TEST_F(ExplosionTest, OfAWeaponSetsOffWhatItsHitsDo) {
    WeaponRef weapon;
    auto shot = std::make_shared<WeaponShotData>();
    shot->weaponConfig = std::make_shared<WeaponConfiguration>(&weapon);
    const auto& body = Limb(bot, Part::Body, {0, 0, 1}).Object().AddComponent<Rigidbody>();
    Limb(hero, Part::Body, {0, 1, 0});
    const auto hits = contexts.events.GetGroup<AllOf<HitTriggerEffectEventComponent>>();
    Explode(shot);
    Pass();
    const auto& targets = hits.Single().Get<HitTriggerEffectEventComponent>().targetIds;
    EXPECT_TRUE(targets.Count() == 1 && targets[0] == Id(bot));
    const auto isPushed = [&](EventsEntity event) {
        return event.Get<HitDescriptorComponent>().hitDescriptor.hitRigidbody.Get() == &body;
    };
    EXPECT_TRUE(contexts.events.GetGroup<AllOf<HitDescriptorComponent>>().Any(isPushed));
}

TEST_F(ExplosionTest, IsFeltOnceAndOnlyWhenItHurts) {
    auto& hands = bodies[0]->AddComponent<TestHands>();
    hero.Add<FirstPersonViewComponent>(&hands);
    bodies[0]->transform.position({0, 0, 2});
    Limb(hero, Part::Body, {0, 0, 2});
    const auto feel = [&] {
        hands.hit = Vector3();
        Pass();
        return hands.hit;
    };
    Explode(nullptr, nullptr, Id(bot));
    bot.Destroy(); // he has burst
    EXPECT_EQ(feel(), Vector3());
    EXPECT_EQ(feel(), Vector3(0, 0, 1));
    EXPECT_EQ(feel(), Vector3());
    Buff<InvulnerabilityBuffComponent>(hero);
    Explode(nullptr, nullptr, EntityId::None);
    feel();
    EXPECT_EQ(feel(), Vector3());
}

TEST_F(ExplosionTest, AFlashStunsWhoSeesIt) {
    const GameEntity hidden = Bot(), far = Bot();
    Limb(bot, Part::Body, {0, 0, 2});
    Limb(bot, Part::Head, {0, 1, 2});
    Limb(hidden, Part::Body, {2, 0, 0});
    Add({1, 0, 0}, Common::LayerConsts::DefaultLayer, 0.5f);
    Limb(far, Part::Body, {0, 0, -9});
    const EventsEntity flash =
        CreateEvent<StunInvokeEventComponent>(contexts.events, Id(hero), Vector3(), 4.f, 5.f, false);
    Pass();
    EXPECT_FALSE(flash);
    EXPECT_TRUE(bot.Has<StunnedComponent>());
    EXPECT_FALSE(hidden.Has<StunnedComponent>());
    EXPECT_FALSE(far.Has<StunnedComponent>());
}
