#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IDetachablePartsView.h"
#include "Match/MatchTest.h"
#include "Physics/Collider.h"
#include "Records/Projectiles.h"
#include "Utils/Scene/LayerConsts.h"

namespace {

using Part = CharacterBodyPartType;

struct Pushes final : Component, IDetachablePartsView {
    void ApplyForce(Vector3 impulse, SceneObject&) override { impulses.push_back(impulse.z); }

    std::vector<float> impulses;
};

struct WeaponHitTest : MatchTest {
    WeaponHitTest() {
        weapon.damageRef = &damage;
        weapon.baseStatsRef = &stats;
        shot->weaponConfig = std::make_shared<WeaponConfiguration>(&weapon);
        shot->invokerId = Id(hero);
        shot->shootRay.direction = {0, 0, 2};
    }

    // A collider that belongs to the character, or to nobody.
    Collider& Body(GameEntity character, Part part, int32_t layer = Common::LayerConsts::BodyPartsLayer) {
        auto& root = *bodies.emplace_back(std::make_unique<SceneObject>());
        if (character) root.AddComponent<ViewCharacterId>().entityCharacterId = Id(character);
        SceneObject& limb = root.AddChild("Limb");
        limb.layer(layer);
        limb.AddComponent<CharacterBodyPartInfo>().characterBodyPartType = part;
        return limb.AddComponent<Collider>();
    }
    EventsEntity Hit(Collider* collider) {
        RaycastHit hit;
        hit.collider = collider;
        hit.normal = {0, 1, 0};
        const EventsEntity event = CreateEvent<WeaponHitEventComponent>(contexts.events, hit, Vector3{1, 2, 3});
        event.Add<WeaponShotDataComponent>(shot);
        return event;
    }
    void Handle() { MatchSystemEntry::Find("HandleWeaponHitSystem")->make(contexts)->Execute(); }
    EventsEntity Event(EntityId id) { return contexts.events.Find<EntityIdComponent>(id); }

    WeaponStatsRef stats;
    WeaponRef weapon;
    std::shared_ptr<WeaponShotData> shot = std::make_shared<WeaponShotData>();
};

} // namespace

TEST_F(WeaponHitTest, ShowsWhatWasHitAndHurtsOnlyLivingOthers) {
    const GameEntity dead = Bot();
    dead.Set<DeadComponent>(true);
    const struct {
        Collider* collider;
        HitEffectType type;
        GameEntity target;
        bool hurts;
    } cases[] = {
        {nullptr, HitEffectType::Empty, nullptr, false},
        {&Body(nullptr, Part::None, Common::LayerConsts::DefaultLayer), HitEffectType::Environment, nullptr, false},
        {&Body(nullptr, Part::Body), HitEffectType::None, nullptr, false},
        {&Body(hero, Part::Body), HitEffectType::None, hero, false},
        {&Body(dead, Part::Head), HitEffectType::Body, dead, false},
        {&Body(bot, Part::Head), HitEffectType::Head, bot, true},
        {&Body(bot, Part::ShieldFull), HitEffectType::Mechanical, bot, true},
    };
    for (const auto& [collider, type, target, hurts] : cases) {
        SCOPED_TRACE(static_cast<int>(type));
        const EventsEntity event = Hit(collider);
        Handle();
        const EntityId id = target ? Id(target) : EntityId::None;
        EXPECT_EQ(event.Get<WeaponHitEventComponent>().targetId, id);
        const auto& result = event.Get<WeaponHitResultComponent>();
        const auto& shown = Event(result.hitEventId).Get<HitPresentationEventComponent>();
        EXPECT_TRUE(shown.type == type && shown.targetId == id);
        EXPECT_EQ(shown.normal, collider ? Vector3(0, 1, 0) : Vector3(1, 1, 1));
        ASSERT_EQ(!!Event(result.damageEventId), hurts);
        event.Destroy();
    }
    EXPECT_EQ(shot->bulletGroupHits->Count(), 1);
}

TEST_F(WeaponHitTest, PushesALoosePartOnce) {
    Pushes pushes;
    bot.Add<DetachablePartsViewComponent>(&pushes);
    stats.stats.Add(WeaponStats::hitFactor, 3);
    Hit(&Body(bot, Part::Detachable));
    Hit(&Body(bot, Part::Detachable));
    Handle();
    EXPECT_EQ(pushes.impulses, std::vector<float>{6});
}

TEST_F(WeaponHitTest, MissilesExplodeAndBurnTheGround) {
    DamageZoneRef zone;
    const GameEntity missile = contexts.game.CreateEntity();
    missile.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    auto& data = missile.Add<MissileComponent>();
    data.casterId = Id(hero);
    data.targetId = Id(bot);
    data.damageRadius = 4;
    data.projectileData = std::make_shared<ProjectileData>();
    data.damageZoneRef = &zone;
    const auto zones = contexts.game.GetGroup<AllOf<DamageZoneComponent>>();
    const auto explosions = contexts.events.GetGroup<AllOf<SphereDamageInvokeEventComponent>>();

    for (const bool isLastRoomOver : {false, true}) {
        match.Set<ScenarioReadyToCompleteComponent>(isLastRoomOver);
        const EventsEntity event = Hit(nullptr);
        event.Add<ProjectileHitDataComponent>(Id(missile));
        Handle();
        EXPECT_EQ(event.Get<WeaponHitEventComponent>().targetId, Id(bot));
        event.Destroy();
        EXPECT_EQ(zones.Count(), 1);
    }
    EXPECT_EQ(explosions.Count(), 2);
}
