#include "App/RoomTest.h"
#include "Combat/Buffs/AbilitiesSelector.h"
#include "Combat/Buffs/Modifiers.h"
#include "Combat/Characters/CharacterBody.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Projectiles/Zones.h"
#include "Combat/Weapons/CreateWeapon.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/Views/IFirstPersonView.h"
#include "Physics/Collider.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Projectiles.h"
#include "Scene/Instantiate.h"
#include "Types/Rotations.h"
#include "Utils/Scene/LayerConsts.h"

#include <random>

namespace {

struct CombatRoomTest : RoomTest {
    static constexpr float DummyHealth = 1e5f;

    // An enemy that only stands there, so many metres ahead of the hero and to his right.
    GameEntity AddDummy(float ahead, float right = 0) {
        const GameEntity dummy = Room().game.CreateEntity();
        SceneObject& root = application.ActiveScene().Add("Dummy");
        const Transform& hero = Hero().Get<TransformComponent>().transform->transform;
        root.transform.position(hero.position() + hero.rotation() * Vector3{right, 0, ahead});
        root.AddComponent<ViewCharacterId>().entityCharacterId =
            dummy.Add<EntityIdComponent>(Room().game.entityIdFactory->Create()).id;
        SceneObject& body = root.AddChild("Body");
        body.layer(Common::LayerConsts::BodyPartsLayer);
        body.transform.localPosition({0, 1.5f, 0});
        body.AddComponent<CharacterBodyPartInfo>().characterBodyPartType = CharacterBodyPartType::Body;
        body.AddComponent<Collider>().size({1.2f, 3, 0.6f});
        dummy.Set<CharacterComponent>(true);
        dummy.Set<EnemyComponent>(true);
        dummy.Add<HealthComponent>(DummyHealth, DummyHealth, DummyHealth);
        dummy.Add<GameObjectComponent>(&root);
        dummy.Add<TransformComponent>(&root);
        return dummy;
    }
    static float LossOf(GameEntity dummy) { return DummyHealth - dummy.Get<HealthComponent>().health; }

    void AddWall(float ahead) {
        SceneObject& wall = application.ActiveScene().Add("Wall");
        const Transform& hero = Hero().Get<TransformComponent>().transform->transform;
        wall.layer(Common::LayerConsts::MoveShootColliderLayer);
        wall.transform.position(hero.position() + hero.rotation() * Vector3{0, 0, ahead});
        wall.transform.rotation(hero.rotation());
        wall.AddComponent<Collider>().size({40, 40, 0.1f});
    }

    static int32_t RoundsInClip() { return GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>().ammo; }
    static bool IsAnySkillActing() {
        return Room().game.GetGroup<AllOf<SkillComponent>>().Any(
            [](GameEntity skill) { return skill.Get<SkillComponent>().isHandling; });
    }
    void UseSkill() { Tap(Key::MouseRight); }
    void Learn(const String& id) { AddAbilityLevel(Room(), reference->Get<AbilityRef>(EntityRefId(id))->levels[0]); }
};

} // namespace

TEST_F(CombatRoomTest, EveryWeaponHurtsEmptiesItsClipAndReloads) {
    for (const Ref<WeaponSkinRef> skin : reference->GetAll<WeaponSkinRef>()) {
        const String id = skin->weaponVariants.Last()->id;
        SCOPED_TRACE(std::string_view(id));
        frameTime = 1.0 / 20;
        Enter("map=map_test,weapon=" + id);
        const GameEntity dummy = AddDummy(5);
        ASSERT_TRUE(PlayUntil([] { return RoundsInClip() == 0; }, 20));
        EXPECT_GT(LossOf(dummy), 150);
        EXPECT_TRUE(PlayUntil([] { return RoundsInClip() > 0; }, 5));
    }
}

TEST_F(CombatRoomTest, AClipEmptiesAlikeAtEveryFrameRateAndAfterTwoWeeks) {
    Time& clock = const_cast<Time&>(application.GetTime()); // nobody waits for so long
    for (const String weapon : {"mac10", "concierge"}) {
        std::vector<int32_t> left;
        for (const auto& [rate, days] : {std::pair(20, 0), {60, 0}, {240, 0}, {60, 14}, {240, 14}}) {
            Leave();
            clock.scaled = clock.unscaled = clock.fixed = clock.scaled + days * 86400.0;
            frameTime = 1.0 / rate;
            Enter("map=map_test,weapon=" + weapon);
            AddDummy(3);
            const int32_t full = RoundsInClip();
            ASSERT_TRUE(PlayUntil([&] { return RoundsInClip() < full; }, 3));
            Play(1.8);
            left.push_back(RoundsInClip());
        }
        EXPECT_LE(std::ranges::max(left) - std::ranges::min(left), 1) << std::string_view(weapon);
    }
}

TEST_F(CombatRoomTest, TheViewReturnsAfterABurstOfAnyLength) {
    const auto look = [] { return Hero().Get<FirstPersonViewComponent>().firstPersonView->viewRotation(); };
    const auto recoil = [] { return Hero().Get<WeaponRecoilComponent>().state; };
    for (const Ref<WeaponSkinRef> skin : reference->GetAll<WeaponSkinRef>()) {
        const String id = skin->weaponVariants[0]->id;
        Enter("map=map_test,weapon=" + id);
        AddDummy(2);
        const GameEntity ceasefire = Room().game.CreateEntity();
        for (const int32_t rate : {10, 15, 20, 60, 144})
            for (const double seconds : {0.1, 1.0, 10.0}) {
                frameTime = 1.0 / rate;
                GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>().ammo = 1000;
                const Quaternion before = look();
                ceasefire.Set<FireDisabledComponent>(false);
                ASSERT_TRUE(PlayUntil([&] { return RoundsInClip() < 1000; }, 2));
                Play(seconds);
                ceasefire.Set<FireDisabledComponent>(true);
                ASSERT_TRUE(PlayUntil([&] { return recoil() == RecoilState::NONE; }, 5));
                EXPECT_LT(AngleBetween(before, look()), 0.5f)
                    << id.View() << " " << seconds << " s at " << rate << " frames per second";
            }
    }
}

TEST_F(CombatRoomTest, TheOperatorCountsItsKillsAndThenItsStrongShots) {
    Enter("map=map_test,weapon=operator");
    const auto shown = [] {
        const auto* indicators = Hero().Get<FirstPersonViewComponent>().firstPersonView->weaponIndicators();
        return std::pair(indicators->killAmountLeft, indicators->poweredShotsAmountLeft);
    };
    for (int32_t kills = 0; kills < 3; kills++) {
        Play(0.2);
        EXPECT_EQ(shown(), std::pair(3 - kills, 0));
        const GameEntity dummy = AddDummy(5);
        dummy.Get<HealthComponent>().health = 1;
        ASSERT_TRUE(PlayUntil([&] { return !dummy || dummy.Has<DeadComponent>(); }, 5));
        if (dummy) dummy.Get<GameObjectComponent>().go->Destroy();
    }
    Play(0.1);
    EXPECT_EQ(shown(), std::pair(0, 3));
    const GameEntity target = AddDummy(5);
    ASSERT_TRUE(PlayUntil([&] { return shown().second == 0; }, 10));
    EXPECT_EQ(shown().first, 3);
    EXPECT_GT(LossOf(target), 0);
}

TEST_F(CombatRoomTest, AGrenadeFindsItsTargetButNotThroughAWall) {
    Enter("map=map_test,hero=survivor");
    Hero().Set<FireDisabledComponent>(true);
    const GameEntity dummy = AddDummy(7, 1.5f);
    const GameGroup grenades = Room().game.GetGroup<AllOf<ProjectileComponent>>();
    Play(0.2);
    UseSkill();
    ASSERT_TRUE(PlayUntil([&] { return !grenades.IsEmpty(); }, 1));
    ASSERT_TRUE(PlayUntil([&] { return LossOf(dummy) > 0; }, 3));
    EXPECT_TRUE(grenades.IsEmpty());

    const GameEntity hidden = AddDummy(1.5f);
    AddWall(0.52f);
    UseSkill();
    ASSERT_TRUE(PlayUntil([&] { return !grenades.IsEmpty(); }, 1));
    Play(3);
    EXPECT_TRUE(grenades.IsEmpty());
    EXPECT_EQ(LossOf(hidden), 0);
}

TEST_F(CombatRoomTest, TheKatanaStrikesItsConeOnce) {
    Enter("map=map_test,hero=secretary");
    const GameEntity left = AddDummy(2.2f, -1.8f), right = AddDummy(2.2f, 1.8f), beside = AddDummy(0, 2.5f);
    UseSkill();
    EXPECT_TRUE(Hero().Has<FireDisabledComponent>());
    ASSERT_TRUE(PlayUntil([] { return !IsAnySkillActing(); }, 2));
    EXPECT_GT(LossOf(left), 0);
    EXPECT_EQ(LossOf(left), LossOf(right));
    EXPECT_EQ(LossOf(beside), 0);
    EXPECT_FALSE(Hero().Has<FireDisabledComponent>());
}

TEST_F(CombatRoomTest, PaperCutSendsAWaveWithTheStrikeOnly) {
    Enter("map=map_test,hero=secretary");
    Hero().Set<FireDisabledComponent>(true);
    const GameEntity dummy = AddDummy(8);
    Learn("ability_paper_cut");
    Play(1);
    EXPECT_EQ(LossOf(dummy), 0);
    UseSkill();
    EXPECT_TRUE(PlayUntil([&] { return LossOf(dummy) > 0; }, 2));
}

TEST_F(CombatRoomTest, AirMailHurtsWithoutAShot) {
    Enter("map=map_test");
    Hero().Set<FireDisabledComponent>(true);
    const GameEntity dummy = AddDummy(6);
    Learn("ability_air_mail");
    EXPECT_TRUE(PlayUntil([&] { return LossOf(dummy) > 0; }, 12));
}

TEST_F(CombatRoomTest, CentralHeatingHurtsWhoIsNear) {
    Enter("map=map_test");
    const GameEntity dummy = AddDummy(-1.5f);
    Learn("ability_central_heating");
    EXPECT_TRUE(PlayUntil([&] { return LossOf(dummy) > 0; }, 4));
}

TEST_F(CombatRoomTest, TheChandelierHurtsANeighbourOfTheTarget) {
    Enter("map=map_test");
    AddDummy(6);
    const GameEntity neighbour = AddDummy(7.5f);
    Learn("ability_falling_chandelier");
    EXPECT_TRUE(PlayUntil([&] { return LossOf(neighbour) > 0; }, 15));
}

TEST_F(CombatRoomTest, ABlownFuseHurtsAtTheReload) {
    Enter("map=map_test,weapon=mac10");
    AddDummy(4);
    const GameEntity behind = AddDummy(-2);
    Learn("ability_blown_fuse");
    EXPECT_TRUE(PlayUntil([&] { return LossOf(behind) > 0; }, 10));
}

TEST_F(CombatRoomTest, ADashEndsTheReloadThatRunsAndTheNextSetOffWhatReloadingDoes) {
    Enter("map=map_test,weapon=mac10");
    const GameEntity dummy = AddDummy(-2);
    Room().game.CreateEntity().Set<FireDisabledComponent>(true);
    Learn("ability_blown_fuse");
    CreateModifierEntity(Room().modifiers,
        reference->Get<EquipmentSetBonusRef>(EntityRefId("set_night_staff_bonus_3"))->modifierRefs[0], Hero());
    const int32_t full = RoundsInClip();
    int32_t& rounds = GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>().ammo;
    rounds = 1;
    Tap(Letter('R'));
    Play(0.3);
    EXPECT_EQ(rounds, 1);
    Tap(Key::Space);
    Play(0.2);
    EXPECT_EQ(rounds, full);
    for (int32_t i = 0; i < 3; i++) {
        const float before = LossOf(dummy);
        rounds = full - 1;
        Tap(Letter('R'));
        EXPECT_EQ(rounds, full);
        Play(0.5);
        EXPECT_GT(LossOf(dummy), before);
    }
}

TEST_F(CombatRoomTest, BurstingShotsHurtANeighbourOfTheTarget) {
    for (const String ability : {"ability_popping_corks", "ability_broken_china"}) {
        Enter("map=map_test");
        AddDummy(5);
        const GameEntity left = AddDummy(6, -1.3f), right = AddDummy(6, 1.3f);
        Learn(ability);
        EXPECT_TRUE(PlayUntil([&] { return LossOf(left) + LossOf(right) > 0; }, 10)) << std::string_view(ability);
    }
}

TEST_F(CombatRoomTest, ADashReloadsAndLeavesFireWithItsAbilities) {
    Enter("map=map_test,weapon=mac10");
    Learn("ability_running_errands");
    Learn("ability_red_carpet");
    const int32_t full = RoundsInClip();
    AddDummy(6);
    ASSERT_TRUE(PlayUntil([&] { return RoundsInClip() < full / 2; }, 5));
    EXPECT_TRUE(Room().game.GetGroup<AllOf<DamageZoneComponent>>().IsEmpty());
    Tap(Key::Space);
    Play(0.1);
    EXPECT_GT(RoundsInClip(), full - 4);
    EXPECT_TRUE(PlayUntil([] { return !Room().game.GetGroup<AllOf<DamageZoneComponent>>().IsEmpty(); }, 1));
}

TEST_F(CombatRoomTest, SeveralPuddlesOfSoapDontStopTheHero) {
    Enter("map=map_test");
    const GameEntity guest = AddDummy(6);
    for (int32_t i = 0; i < 5; i++)
        CreateDamageZone(Room(), guest, reference->Get<DamageZoneRef>(EntityRefId("zone_soap")), HeroPosition());
    Play(0.2);
    const auto& speed = Hero().Get<CharacterMoveSpeedComponent>();
    EXPECT_LT(speed.currentMoveSpeed, speed.baseSpeed * 0.7f);
    EXPECT_GT(speed.currentMoveSpeed, speed.baseSpeed * 0.5f);
}

TEST_F(CombatRoomTest, ADashThroughGuestsEndsInFrontOfAGasBottle) {
    for (const float distance : {2.f, 4.f, 6.f}) {
        Enter("map=map_test");
        Learn("ability_coming_through");
        const Vector3 start = HeroPosition(), ahead = Hero().Get<TransformComponent>().transform->transform.rotation() *
                                                      Vector3{0, 0, distance};
        Instantiate(application.GetTemplates().Get("Items/GasBottle")).transform.position(start + ahead);
        Play(0.5);
        Tap(Key::Space);
        Play(1);
        EXPECT_GT(Distance(HeroPosition(), start), 1);
        EXPECT_GT(Distance(HeroPosition(), start + ahead), 0.7f) << distance;
        EXPECT_LT(Distance(HeroPosition(), start), distance);
    }
}

TEST_F(CombatRoomTest, BreakfastHealsAndTheWakeUpCallRevives) {
    Enter("map=map_test");
    const auto health = [] { return Hero().Get<HealthComponent>().health; };
    Learn("ability_wake_up_call");
    Hero().Get<HealthComponent>().health = 10;
    Learn("ability_breakfast");
    ASSERT_TRUE(PlayUntil([&] { return health() > 10; }, 1));
    Hero().Get<HealthComponent>().health = 0;
    EXPECT_TRUE(PlayUntil([&] { return health() > 0; }, 3));
    EXPECT_FALSE(Hero().Has<DeadComponent>());
}

TEST_F(CombatRoomTest, InvisibilityHoldsFireUntilItEnds) {
    Enter("map=map_test,hero=detective");
    UseSkill();
    const GameEntity dummy = AddDummy(4);
    ASSERT_TRUE(PlayUntil([] { return Hero().Has<InvisibleComponent>(); }, 1));
    ASSERT_TRUE(PlayUntil([] { return !Hero().Has<InvisibleComponent>(); }, 7));
    EXPECT_EQ(LossOf(dummy), 0);
    EXPECT_TRUE(PlayUntil([&] { return LossOf(dummy) > 0; }, 2));
}

TEST_F(CombatRoomTest, FlamesBurnInFrontOfAWallOnlyAndLeaveNothing) {
    Enter("map=map_test,hero=cook");
    UseSkill();
    const GameEntity near = AddDummy(2.5f, 0.9f), hidden = AddDummy(7);
    AddWall(4);
    ASSERT_TRUE(PlayUntil([&] { return near.Has<EffectOverTimeComponent>(); }, 2));
    ASSERT_TRUE(PlayUntil([] { return !IsAnySkillActing(); }, 6));
    Play(1.5);
    EXPECT_GT(LossOf(near), 100);
    EXPECT_EQ(LossOf(hidden), 0);
    EXPECT_TRUE(Room().game.GetGroup<AllOf<FlameBallComponent>>().IsEmpty());
    EXPECT_FALSE(Hero().Has<FireDisabledComponent>() || Hero().Has<CharacterMoveSpeedSkillMultiplierComponent>());
}

TEST_F(CombatRoomTest, OffersFollowTheRunAndLeadUpTheLevels) {
    using Kvd::Features::Gameplay::Abilities::GetAbilityOffer;
    Enter("room=1,hero=survivor");
    const auto offer = [] {
        const auto levels = GetAbilityOffer(Room().singleton);
        return std::vector<Ref<AbilityLevelRef>>(levels.begin(), levels.end());
    };
    const auto first = offer();
    EXPECT_EQ(offer(), first);
    Run().IncRerollAbilitiesTimes();
    EXPECT_NE(offer(), first);
    for (const Ref<AbilityLevelRef> level : first) Run().declinedAbilities.Add(level);
    for (int32_t i = 0; i < 30; i++) {
        Run().IncRerollAbilitiesTimes();
        for (const Ref<AbilityLevelRef> level : offer()) EXPECT_FALSE(std::ranges::count(first, level));
    }
    for (const Ref<AbilityLevelRef> level : reference->GetAll<AbilityLevelRef>()) Run().declinedAbilities.Add(level);
    EXPECT_EQ(offer().size(), 3) << "declined ones are better than none";
    for (int32_t i = 0; i < 30; i++) {
        const auto levels = offer();
        ASSERT_EQ(levels.size(), 3);
        for (const Ref<AbilityLevelRef> level : levels) {
            const auto& required = level->ability->requiredSkills;
            EXPECT_TRUE(required.IsEmpty() || Room().singleton.options().skills.Contains(required[0]));
        }
        Run().ReplaceAbilityLevel(levels[i % 3]); // throws when a level is skipped
    }

    // A book says what it offers, and a region may have to be open.
    const Ref<AbilityTagRef> rare = reference->Get<AbilityTagRef>(EntityRefId("ability_tag_rare"));
    const auto books = GetAbilityOffer(Room().singleton, rare);
    ASSERT_EQ(books.Count(), 3);
    for (const Ref<AbilityLevelRef> level : books) EXPECT_TRUE(level->tags.Contains(rare));
    auto& ability = const_cast<AbilityRef&>(*books[0]->ability);
    ability.requiredRegion = reference->GetAll<RegionRef>()[0];
    EXPECT_TRUE(GetAbilityOffer(Room().singleton, rare).Contains(books[0]));
    Match().Get<GameplayOptionsComponent>().gameplayOptions->availableAbilities.Remove(ability.id);
    EXPECT_FALSE(GetAbilityOffer(Room().singleton, rare).Contains(books[0]));
    ability.requiredRegion = nullptr;
}

TEST_F(CombatRoomTest, AbilitiesThatCouldNotActAnyMoreAreNotOffered) {
    const auto isOffered = [&](const String& tag, const String& ability) {
        bool result = false;
        for (int32_t i = 0; i < 100; i++) {
            Run().IncRerollAbilitiesTimes();
            const auto levels = Kvd::Features::Gameplay::Abilities::GetAbilityOffer(
                Room().singleton, reference->Get<AbilityTagRef>(EntityRefId("ability_tag_" + tag)));
            EXPECT_EQ(levels.Count(), 3);
            for (const Ref<AbilityLevelRef> level : levels) result |= level->ability->id.id == "ability_" + ability;
        }
        return result;
    };
    struct Case {
        const char *tag, *ability, *useful, *useless;
    };
    for (const auto& [tag, ability, useful, useless] : {
             // In this region, only the fifth room has guests with shields.
             Case{"rare", "tin_opener", "region=region_02,room=4", "region=region_02,room=5"},
             // The last room brings no mastery, and few guests.
             {"common", "payday", "region=region_01,room=1", "region=region_01,room=5"},
             {"rare", "silver_tray", "region=region_01,room=1", "region=region_01,room=5"},
             {"rare", "on_the_house", "region=region_01,room=1", "region=region_01,room=5"},
             {"rare", "compliments", "region=region_01,room=1,hero=survivor", "region=region_01,room=5,hero=survivor"},
             {"common", "leftovers", "room=1", "room=1,mutator=mutator_open_bar"},
             {"rare", "cold_buffet", "room=1", "room=1,mutator=mutator_hardened"},
         }) {
        SCOPED_TRACE(ability);
        for (const char* room : {useful, useless}) {
            Enter(room);
            WinFight();
            Step();
            EXPECT_EQ(isOffered(tag, ability), room == useful) << room;
        }
    }
    EXPECT_FALSE(isOffered("medic", "breakfast"));
    Run().health /= 2;
    EXPECT_TRUE(isOffered("medic", "breakfast"));
}

struct AbilitySetsTest : CombatRoomTest, testing::WithParamInterface<const char*> {};

INSTANTIATE_TEST_SUITE_P(Heroes, AbilitySetsTest,
    testing::Values("hero=survivor,weapon=sommelier", "hero=secretary,weapon=chef", "hero=detective,weapon=bellringer",
        "hero=cook,weapon=carousel"));

// The fixture fails on any error in the log.
TEST_P(AbilitySetsTest, AllAbilitiesTogetherKeepTheRoomSound) {
    frameTime = 1.0 / 20;
    Enter("room=1," + String(GetParam()));
    std::mt19937 random(String(GetParam()).Hash());
    for (const Ref<AbilityRef> ability : reference->GetAll<AbilityRef>()) {
        if (ability->oneOff) continue;
        const int32_t top = random() % ability->levels.Count();
        for (int32_t i = 0; i <= top; i++) AddAbilityLevel(Room(), ability->levels[i]);
    }
    const GameEntity dummy = AddDummy(4);
    for (const float right : {-2.f, 2.f}) AddDummy(4, right).Get<HealthComponent>().health = 60;
    AddScriptedPlayer();
    for (int32_t second = 0; second < 12; second++) {
        Tap(second % 3 ? Key::Space : Key::MouseRight);
        Play(1);
        ASSERT_LT(Room().events.GetGroup<AllOf<InactiveComponent>>().Count(), 2000);
        for (const GameEntity character : Room().game.GetGroup<AllOf<HealthComponent>>())
            ASSERT_TRUE(std::isfinite(character.Get<HealthComponent>().health + Length(GetPosition(character))));
    }
    EXPECT_GT(LossOf(dummy), 0);
}
