#include "Animation/Animator.h"
#include "App/Bots/BotsTest.h"
#include "BehaviourTree/BehaviourTreeOwner.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Views/DetachableObject.h"
#include "Combat/Characters/CharacterBody.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Sfx.h"
#include "Core/Events/DamageEvents.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchState.h"
#include "Core/Views/HitViews.h"
#include "Core/Views/IThirdPersonView.h"
#include "Files/Files.h"
#include "Models/Figure.h"
#include "Particles/ParticleSystem.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Physics/Collider.h"
#include "Records/Projectiles.h"
#include "Records/Weapons.h"
#include "Render/Camera.h"
#include "Scene/FindObject.h"
#include "Types/Set.h"
#include "Utils/Scene/LayerConsts.h"

namespace {

using Gameplay::GetPosition;

struct BotBehaviourTest : BotsTest {
    // Returns the horizontal distance that the bot covers in this time.
    float DistanceIn(GameEntity bot, double seconds) {
        const Vector3 start = GetPosition(bot);
        Play(seconds);
        return Length(Gameplay::Flattened(GetPosition(bot) - start));
    }
    GameEntity SpawnWalking(const String& assemblyId) {
        const GameEntity bot = Spawn(assemblyId, {0, 0, 14});
        const Vector3 start = GetPosition(bot);
        EXPECT_TRUE(PlayUntil([&] { return Distance(GetPosition(bot), start) > 1.5f; }, 5));
        return bot;
    }
    static void SetHealthShare(GameEntity bot, float fraction) {
        auto& health = bot.Get<HealthComponent>();
        health.health = health.maxHealth * fraction;
    }
    static int32_t CountLiving(BotType type) {
        int32_t count = 0;
        for (const GameEntity bot : Bots())
            count += !bot.Has<DeadComponent>() && bot.Get<PveBotCharacterComponent>().pveBotType == type;
        return count;
    }
};

TEST_F(BotBehaviourTest, WalksAtItsSpeedAlsoWhileItFlinchesAndSlowerWhenSlowed) {
    const GameEntity bot = SpawnWalking("mob_simpletank");
    const float speed = bot.Get<BotComponent>().config->moveSpeed;
    EXPECT_NEAR(DistanceIn(bot, 1), speed, 0.15f);
    bot.Get<CharacterBodyHitAnimationComponent>().characterBodyHitAnimation->PlayBodyHit();
    EXPECT_NEAR(DistanceIn(bot, 1), speed, 0.15f);
    Gameplay::TrySlowdownCharacter(Room(), bot, 5, 0.5f);
    Play(0.2);
    EXPECT_NEAR(DistanceIn(bot, 1), speed / 2, 0.1f);
}

TEST_F(BotBehaviourTest, WalksUpToTheHeroAlsoAtThreeFramesASecond) {
    frameTime = 1 / 3.0;
    const GameEntity bot = Spawn("mob_joe", {3, 0, 12});
    EXPECT_TRUE(PlayUntil([&] { return Distance(GetPosition(bot), HeroPosition()) < 3; }, 20)) << Describe(bot);
}

TEST_F(BotBehaviourTest, ALaserSightEndsOnTheHeroBeforeTheShot) {
    constexpr float reach = 0.7f; // metres from the middle of his body
    for (const char* id : {"mob_sniper", "mob_rocket", "mob_brute"}) {
        const GameEntity bot = Spawn(id, {0, 0, 12});
        SetHealthShare(bot, 0.7f);
        const auto isAimed = [&] {
            const auto* laser = bot.Has<LaserLineComponent>() ? &bot.Get<LaserLineComponent>() : nullptr;
            return laser && laser->isVisible && laser->mode == LaserMode::Ready;
        };
        ASSERT_TRUE(PlayUntil(isAimed, 60)) << id;
        Play(0.1);
        EXPECT_LT(Distance(bot.Get<LaserLineComponent>().posB, HeroPosition() + Vector3{0, 1.2f, 0}), reach) << id;
        Gameplay::TryStunCharacter(Room(), bot, 1);
        Play(0.1);
        EXPECT_FALSE(bot.Get<LaserLineComponent>().isVisible) << id;
        Kill(bot);
        Play(3);
    }
}

TEST_F(BotBehaviourTest, ALaserSightIsHeardBeforeEachShotAndNotAllTheTime) {
    auto& player = AddScriptedPlayer(); // it circles them, so that they often have to aim anew
    player.dashes = player.usesSkill = false;
    const auto findLastSound = [] {
        uint32_t last = 0;
        for (const SfxEntity sound : Room().sfx.GetGroup<AllOf<SfxSoundIdComponent>>())
            if (sound.Get<SfxSoundIdComponent>().id == "TakeAim")
                last = std::max(last, sound.Get<EntityIdComponent>().id.value);
        return last;
    };
    for (const char* id : {"mob_sniper", "mob_rocket", "mob_brute", "boss_grand_cuvee"}) {
        EnterUnharmed("map=map_test");
        const GameEntity bot = Spawn(id, {0, 0, 12});
        uint32_t heard = 0;
        float heardAt = -10, shotAt = -1;
        for (double remaining = 25; remaining > 0; remaining -= frameTime) {
            Step();
            const float now = Room().game.Get<TimeComponent>().time;
            if (const uint32_t sound = findLastSound(); sound > heard) {
                EXPECT_GT(now - heardAt, 1.99f) << id;
                heardAt = now;
                heard = sound;
            }
            const auto* firing = FindComponent<BotFiringControlComponent>(bot);
            if (!firing || std::exchange(shotAt, firing->timestampLastShot) == firing->timestampLastShot) continue;
            EXPECT_GT(now - heardAt, 0.69f) << id;
            EXPECT_LT(now - heardAt, 3) << id;
        }
        EXPECT_GT(shotAt, 0) << id;
    }
}

TEST_F(BotBehaviourTest, AMarkOnTheGroundIsAsLargeAsTheBlow) {
    const GameGroup marks = Room().game.GetGroup<AllOf<TelegraphZoneComponent>>();
    const auto edgeOf = [](GameEntity mark, bool isOutside) { // a step to either side of its edge
        const Vector3 centre = mark.Get<PositionComponent>().position;
        if (mark.Has<TelegraphZoneCircleComponent>())
            return centre + Vector3{mark.Get<TelegraphZoneCircleComponent>().radius + (isOutside ? 0.1f : -0.2f), 0, 0};
        const float angle = mark.Get<TelegraphZoneSectorComponent>().angle / 2 + (isOutside ? 5 : -5);
        return centre + mark.Get<RotationComponent>().rotation * Quaternion::Euler({0, angle, 0}) * Vector3{0, 0, 2};
    };
    // A sector, a blast that is larger than the puddle it leaves, and blows that follow each other.
    for (const char* id : {"mob_masseur", "boss_cold_store", "boss_night_mail"}) {
        const GameEntity bot = Spawn(id, {0, 0, 5});
        const Vector3 start = HeroPosition();
        for (const bool isOutside : {true, false}) {
            ASSERT_TRUE(PlayUntil([&] { return !marks.IsEmpty(); }, 20)) << id;
            GetTransform(Hero()).position(edgeOf(*marks.begin(), isOutside));
            const float before = HeroDamage();
            ASSERT_TRUE(PlayUntil([&] { return marks.IsEmpty(); }, 5)) << id;
            EXPECT_EQ(HeroDamage() > before, !isOutside) << id;
            GetTransform(Hero()).position(start);
        }
        Kill(bot);
        PlayUntil([] { return Bots().IsEmpty(); }, 8);
    }
}

TEST_F(BotBehaviourTest, ThoseThatAppearTogetherWalkOutOfStep) {
    for (const char* views : {"new", "from the pool"}) {
        for (int32_t i = 0; i < 6; i++) Spawn("mob_joe", {i * 1.5f - 4, 0, 12});
        std::map<const Animator*, float> starts; // the times in the clip at which they begin to walk
        const auto allWalk = [&] {
            for (const Animator* animator : application.FindComponents<Animator>()) {
                const AnimatorStateInfo state = animator->NextState().value_or(animator->CurrentState());
                if (state.name == AnimatorName("Move").hash) starts.emplace(animator, state.time);
            }
            return starts.size() == 6;
        };
        ASSERT_TRUE(PlayUntil(allWalk, 5));
        const auto [least, most] =
            std::ranges::minmax_element(starts, {}, [](const auto& start) { return start.second; });
        EXPECT_GT(most->second - least->second, 0.02f) << views;
        for (const GameEntity bot : Bots()) Kill(bot);
        EXPECT_TRUE(PlayUntil([] { return Bots().IsEmpty(); }, 8));
    }
}

TEST_F(BotBehaviourTest, KeepsItsTrunkStillWhileItTurnsAwayAfterAiming) {
    const GameEntity bot = Gameplay::SpawnStaticBot(Room(), reference->Get<BotAssemblyRef>(EntityRefId("mob_rocket")),
        HeroPosition() + Vector3{0, 0, 6}, {}, false);
    const Transform& chest = bot.Get<ThirdPersonViewComponent>()
                                 .view->rootGameObject()
                                 .GetComponentsInChildren<Figure>()[0]
                                 ->Find("chest")
                                 ->transform;
    auto& gun = *bot.Get<ShooterAnimationComponent>().shooterAnimation;
    gun.SetAimingControllerEnabled(true);
    gun.SetAimPoint(HeroPosition() + Vector3{4, 1, 9});
    Play(1);
    gun.SetAimingControllerEnabled(false);
    for (int32_t turn = 1; turn <= 9; turn++) {
        const Quaternion last = chest.localRotation();
        bot.Get<TransformComponent>().transform->transform.rotation(Quaternion::Euler({0, -20.f * float(turn), 0}));
        Step();
        EXPECT_LT(AngleBetween(last * Vector3{0, 0, 1}, chest.localRotation() * Vector3{0, 0, 1}), 15) << turn;
    }
}

TEST_F(BotBehaviourTest, StandsDuringAStunAndAPauseAndGoesOnAfterwards) {
    const GameEntity bot = SpawnWalking("mob_runner");
    Gameplay::TryStunCharacter(Room(), bot, 1.5f);
    Play(0.3);
    EXPECT_LT(DistanceIn(bot, 1), 0.01f);
    Play(1);
    Gameplay::HoldPause(Room().singleton, this);
    Step();
    EXPECT_LT(DistanceIn(bot, 1), 0.01f);
    Gameplay::ReleasePause(Room().singleton, this);
    EXPECT_TRUE(PlayUntil([] { return HeroDamage() > 0; }, 8)) << Describe(bot);
}

TEST_F(BotBehaviourTest, WandersWhileTheHeroIsInvisibleAndThenAttacks) {
    const GameEntity bot = SpawnWalking("mob_rat");
    Hero().Set<InvisibleComponent>(true);
    Play(6);
    EXPECT_EQ(HeroDamage(), 0);
    Hero().Set<InvisibleComponent>(false);
    EXPECT_TRUE(PlayUntil([] { return HeroDamage() > 0; }, 10)) << Describe(bot);
}

TEST_F(BotBehaviourTest, AScorpionKilledByAnInvisibleHeroLetsOutHerYoung) {
    const GameEntity boss = SpawnWalking("mob_scorp");
    Hero().Set<InvisibleComponent>(true);
    ASSERT_TRUE(PlayUntil([&] { return boss.Has<IgnoringTargetComponent>(); }, 5));
    Kill(boss);
    EXPECT_TRUE(PlayUntil([] { return Bots().Count() == 3; }, 3));
}

TEST_F(BotBehaviourTest, ABurstThatHasBegunEndsAlsoWhenTheHeroBecomesInvisible) {
    const GameEntity bot = Spawn("mob_exploder", {0, 0, 5});
    ASSERT_TRUE(PlayUntil([&] { return bot.Has<DeathExplodingComponent>(); }, 20)) << Describe(bot);
    Hero().Set<InvisibleComponent>(true);
    EXPECT_TRUE(PlayUntil([&] { return !bot || bot.Has<DeadComponent>(); }, 2)) << Describe(bot);
}

TEST_F(BotBehaviourTest, ACrowdSurroundsTheHeroInsteadOfQueueing) {
    for (int32_t i = 0; i < 8; i++) Spawn("mob_runner", {i % 4 * 1.2f, 0, 8 + i / 4 * 1.2f});
    Play(10);
    int32_t inReach = 0;
    for (const GameEntity bot : Bots()) inReach += Distance(GetPosition(bot), HeroPosition()) < 1.9f;
    EXPECT_GE(inReach, 5);
}

TEST_F(BotBehaviourTest, OneWhomOthersEncloseWalksOutThroughThem) {
    const Vector3 middle = {0, 0, 9};
    const GameEntity bot = Spawn("mob_joe", middle);
    for (int32_t i = 0; i < 8; i++)
        Gameplay::TryStunCharacter(
            Room(), Spawn("mob_joe", middle + Quaternion::Euler({0, i * 45.0f, 0}) * Vector3{0, 0, 1.15f}), 100);
    const auto& controller = *bot.Get<CharacterControllerComponent>().controller;
    EXPECT_TRUE(PlayUntil([&] { return controller.passesOthers; }, 20)) << Describe(bot);
    Gameplay::TryStunCharacter(Room(), bot, 1);
    Step();
    Step();
    EXPECT_FALSE(controller.passesOthers); // he would stay inside one of them
    EXPECT_TRUE(PlayUntil([] { return HeroDamage() > 0; }, 20)) << Describe(bot);
    EXPECT_FALSE(controller.passesOthers);
}

TEST_F(BotBehaviourTest, ATankRagesOnceBelowItsShareOfHealth) {
    const GameEntity bot = SpawnWalking("mob_enragedtank");
    const float calm = DistanceIn(bot, 1);
    SetHealthShare(bot, 0.3f);
    Play(2);
    EXPECT_TRUE(bot.Has<EnragedComponent>());
    EXPECT_NEAR(DistanceIn(bot, 1) / calm, 1.8f, 0.25f) << Describe(bot);
}

TEST_F(BotBehaviourTest, ADodgerJumpsAsideWhenAWeaponHitsIt) {
    const GameEntity bot = SpawnWalking("mob_dodger");
    const float x = GetPosition(bot).x;
    bot.Replace<LastHitFrameComponent>(
        static_cast<int32_t>(application.GetTime().frame), reference->GetAll<WeaponRef>()[0]);
    Play(0.5);
    EXPECT_GT(std::abs(GetPosition(bot).x - x), 2);
    EXPECT_TRUE(PlayUntil([] { return HeroDamage() > 0; }, 12)) << Describe(bot);
}

TEST_F(BotBehaviourTest, APouncerLeapsToTheEndAlsoWhenTheHeroFalls) {
    const GameEntity bot = Spawn("mob_pouncer");
    EXPECT_TRUE(PlayUntil([&] { return GetPosition(bot).y > HeroPosition().y + 0.8f; }, 6));
    Hero().Get<HealthComponent>().health = 0;
    Vector3 before = GetPosition(bot);
    for (int32_t i = 0; i < 30; i++, before = GetPosition(bot)) {
        Step();
        EXPECT_LT(Distance(GetPosition(bot), before), 1);
    }
}

TEST_F(BotBehaviourTest, AChargePastTheHeroDoesNotSkipItsEnd) {
    const GameEntity bot = Spawn("mob_conductor", {0, 0, 9});
    ASSERT_TRUE(PlayUntil([&] { return bot.Has<BotSpecialActionComponent>(); }, 20)) << Describe(bot);
    Hero().Get<TransformComponent>().transform->transform.position(HeroPosition() + Vector3{1.5f, 0, 0});
    Vector3 before = GetPosition(bot);
    for (int32_t i = 0; i < 30; i++, before = GetPosition(bot)) {
        Step();
        EXPECT_LT(Distance(GetPosition(bot), before), 0.8f);
    }
}

// He stands before a wall, and has run up to the bot while it wound up.
TEST_F(BotBehaviourTest, AChargeNeverGoesBackwards) {
    const GameEntity bot = Spawn("boss_night_mail", {0, 0, 9});
    const auto isCharging = [&] { return Describe(bot).find("LadyRush") != std::string::npos; };
    ASSERT_TRUE(PlayUntil(isCharging, 20)) << Describe(bot);
    const Vector3 position = HeroPosition() + Vector3{0, 0, 1.5f};
    while (isCharging() && !bot.Has<BotSpecialActionComponent>())
        Gameplay::GetTransform(bot).position(position), Step();
    ASSERT_TRUE(bot.Has<BotSpecialActionComponent>());
    Play(0.7);
    EXPECT_LT(GetPosition(bot).z, position.z + 0.3f);
}

// He stands before a wall, and later walks against the bot.
TEST_F(BotBehaviourTest, TheHeroNeverLooksAtALargeBodyFromWithin) {
    const SceneObject& camera = Hero().Get<CameraComponent>().camera->Object();
    const Vector3 start = HeroPosition();
    for (const char* kind : {"boss_night_mail", "mob_zyborgtg", "boss_number_one"}) {
        Gameplay::GetTransform(Hero()).position(start);
        const GameEntity bot = Spawn(kind, {0, 0, 9});
        int32_t framesInside = 0;
        for (int32_t i = 0; i < 900; i++) {
            if (i == 510) input.KeyDown(Letter('W'));
            Step();
            for (const Collider* part :
                Physics::OverlapSphere(camera.transform.position(), 0.1f, Common::LayerConsts::BodyPartsMask))
                framesInside += Gameplay::GetCharacterEntityFromRootGameObject(Room().game, part->Object()) == bot;
        }
        EXPECT_LT(framesInside, 15) << kind;
        input.KeyUp(Letter('W'));
        Kill(bot);
        PlayUntil([] { return Bots().IsEmpty(); }, 8);
    }
}

TEST_F(BotBehaviourTest, ACrowdOfOrdinaryBotsDoesNotPushTheHero) {
    const Vector3 start = HeroPosition();
    for (const Vector3 side : {Vector3{1, 0, 0}, Vector3{-1, 0, 0}, Vector3{0, 0, 1}, Vector3{0, 0, -1}})
        Spawn("mob_runner", side * 6);
    Play(12);
    EXPECT_GT(HeroDamage(), 0);
    EXPECT_LT(Distance(HeroPosition(), start), 0.01f);
}

TEST_F(BotBehaviourTest, ASummonerKeepsToItsLimit) {
    Spawn("mob_summoner");
    Play(55);
    EXPECT_EQ(Bots().Count(), 1 + 4);
}

TEST_F(BotBehaviourTest, ASummonerTurnsToTheHero) {
    const GameEntity bot = Spawn("mob_summoner");
    const SceneObject* front = FindObject(bot.Get<ThirdPersonViewComponent>().view->rootGameObject(), "**/root");
    for (const float side : {4, -4}) {
        Hero().Get<TransformComponent>().transform->transform.position(GetPosition(bot) + Vector3{side, 0, 0});
        Play(0.2);
        const Vector3 toHero = Gameplay::Flattened(HeroPosition() - GetPosition(bot));
        EXPECT_LT(AngleBetween(Gameplay::ForwardOf(front->transform), toHero), 1);
    }
}

TEST_F(BotBehaviourTest, ADyingScorpionLetsOutHerYoung) {
    const GameEntity boss = SpawnWalking("mob_scorp");
    Kill(boss);
    Play(1.5);
    EXPECT_EQ(CountLiving(BotType::Scorpy1), 1);
    EXPECT_EQ(CountLiving(BotType::Scorpy2), 1);
    EXPECT_FALSE(boss.Has<SpawnSequenceComponent>()) << "the death of the last of them would not count";
}

TEST_F(BotBehaviourTest, AHeavyBossTurnsOnTheSpotByItsClipToEitherSide) {
    for (const float yaw : {60.0f, -60.0f}) {
        const GameEntity boss =
            Gameplay::SpawnBot(Room(), {.botAssemblyRef = reference->Get<BotAssemblyRef>(EntityRefId("mob_zyborg")),
                                           .spawnPosition = HeroPosition() + Vector3{0, 0.2f, 10},
                                           .spawnRotation = Quaternion::Euler({0, yaw, 0}),
                                           .spawnScale = 1});
        ASSERT_TRUE(PlayUntil([&] { return Gameplay::IsPlayingRotation(boss); }, 4));
        ASSERT_TRUE(PlayUntil([&] { return !Gameplay::IsPlayingRotation(boss); }, 2));
        EXPECT_LT(
            AngleBetween(Gameplay::ForwardOf(Gameplay::GetTransform(boss)), HeroPosition() - GetPosition(boss)), 25);
        EXPECT_GT(DistanceIn(boss, 1.5), 1.5f);
        Kill(boss);
        Play(2.5);
    }
}

TEST_F(BotBehaviourTest, WallsDontHideALivingBossWhoHasClimbedOutOfTheFloor) {
    const auto isOutlined = [](GameEntity bot) {
        const SceneObject& view = bot.Get<CharacterViewComponent>().view->rootGameObject();
        return view.GetComponentsInChildren<Figure>()[0]->drawnLayer == Common::LayerConsts::OutilineLayer;
    };
    const GameEntity boss = Spawn("mob_brute"), guest = Spawn("mob_joe", {-3, 0, 9});
    Play(0.1);
    ASSERT_TRUE(boss.Has<EmergingComponent>());
    EXPECT_FALSE(isOutlined(boss));
    ASSERT_TRUE(PlayUntil([&] { return !boss.Has<EmergingComponent>() && !guest.Has<EmergingComponent>(); }, 5));
    EXPECT_TRUE(isOutlined(boss));
    EXPECT_FALSE(isOutlined(guest));
    Kill(boss);
    Play(0.1);
    EXPECT_FALSE(isOutlined(boss));
}

TEST_F(BotBehaviourTest, FlamesStayOnTheLowerHalfOfWhoBurns) {
    const Ref<EffectOverTimeRef> burning = reference->Get<EffectOverTimeRef>(EntityRefId("effect_burning"));
    for (const char* kind : {"mob_rat", "boss_mother_cat", "boss_jack"}) {
        const GameEntity bot = Spawn(kind);
        Play(2);
        Gameplay::CreateEffectOverTimeAddEventEntity(Room().events, burning, Hero().Get<EntityIdComponent>().id,
            bot.Get<EntityIdComponent>().id, EventLife::NextPass);
        const SceneObject& view = bot.Get<CharacterViewComponent>().view->rootGameObject();
        int32_t count = 0;
        for (int32_t look = 0; look < 25 && !bot.Has<DeadComponent>(); look++) { // also while it strikes
            Play(0.1);
            Physics::Aabb body = Physics::Aabb::Empty();
            for (const Collider* part : view.GetComponentsInChildren<Collider>())
                if (part->Object().GetComponent<Gameplay::CharacterBodyPartInfo>()) body.Add(part->Bounds());
            for (const ParticleSystem* flames : view.GetComponentsInChildren<ParticleSystem>())
                for (const Particle& each : flames->Particles()) {
                    const Vector3 position = flames->Object().transform.LocalToWorld().TransformPoint(each.position);
                    EXPECT_LT(position.y, (body.min.y + body.max.y) / 2 + 0.5f) << kind;
                    EXPECT_LT(Length(Gameplay::Flattened(position - (body.min + body.max) / 2)),
                        Length(Gameplay::Flattened(body.max - body.min)) / 2 + 0.6f)
                        << kind;
                    count++;
                }
        }
        EXPECT_GT(count, 50) << kind;
        Kill(bot);
        PlayUntil([] { return Bots().IsEmpty(); }, 8);
    }
}

TEST_F(BotBehaviourTest, AViewFromThePoolIsAsGoodAsANewOne) {
    std::vector<size_t> colliders;
    std::vector<double> rises; // from the floor, in seconds
    for (int32_t life = 0; life < 3; life++) {
        const GameEntity bot = Spawn("mob_runner", {0, 0, 14});
        const double spawned = application.GetTime().scaled;
        EXPECT_TRUE(PlayUntil([&] { return !bot.Has<EmergingComponent>(); }, 5));
        rises.push_back(application.GetTime().scaled - spawned);
        EXPECT_NEAR(rises.back(), rises.front(), 0.1);
        const SceneObject& view = bot.Get<CharacterViewComponent>().view->rootGameObject();
        colliders.push_back(std::ranges::count_if(
            view.GetComponentsInChildren<Collider>(), [](const Collider* each) { return each->enabled(); }));
        EXPECT_EQ(colliders.back(), colliders.front());
        Kill(bot);
        Play(2.5);
    }
}

TEST_F(BotBehaviourTest, ATreeControlChangesToTheCloseAttackForAsLongAsTheHeroIsNear) {
    for (const auto [kind, far, close] :
        {std::tuple{"mob_firespitter", "mob_firespitter_ember", "mob_firespitter_breath"},
            {"mob_burstshooter", "mob_burstshooter_line", "mob_burstshooter_return"}})
        for (const auto [distance, attack] : {std::pair{7.f, far}, {2.f, close}}) {
            const GameEntity bot = Spawn(kind, {0, 0, distance});
            const float before = HeroDamage();
            EXPECT_TRUE(PlayUntil([&] { return HeroDamage() > before; }, 8)) << attack << Describe(bot);
            const auto hasChanged = [&] {
                return bot.Get<BotComponent>().config->attacks.currentAttackRef->id.id != attack;
            };
            EXPECT_FALSE(PlayUntil(hasChanged, attack == close ? 10 : 0)) << attack << Describe(bot);
            Kill(bot);
            Play(6); // the burning ends
        }
}

TEST_F(BotBehaviourTest, FlyersGoRoundPillarsToAHeroWhoKeepsHiding) {
    std::vector<std::pair<GameEntity, Vector3>> flyers;
    for (const float x : {-6.f, 0.f, 6.f}) {
        const GameEntity moth = Spawn("mob_flyerranged", {x, 0, 20});
        flyers.emplace_back(moth, GetPosition(moth));
    }
    for (const Vector3 position : {Vector3{-7, 0.1f, 4}, {7, 0.1f, 25}, {7, 0.1f, 4}, {-7, 0.1f, 25}}) {
        Gameplay::GetTransform(Hero()).position(position);
        const float before = HeroDamage();
        EXPECT_TRUE(PlayUntil([&] {
            for (auto& [moth, last] : flyers) {
                const Vector3 up{0, 0.4f, 0}, from = std::exchange(last, GetPosition(moth));
                EXPECT_FALSE(Physics::Linecast(from + up, last + up, Common::LayerConsts::MoveMask).collider);
            }
            return HeroDamage() > before;
        }, 20));
    }
}

TEST_F(BotBehaviourTest, AShieldTakesTheShotsFromTheFrontUntilItIsFlungAway) {
    const auto partFacingTheHero = [](GameEntity bot, Vector3 point) {
        const Vector3 direction = Normalize(Gameplay::Flattened(GetPosition(bot) - HeroPosition()));
        const auto hit =
            Physics::Raycast({point - direction * 2, direction}, 4, 1 << Common::LayerConsts::BodyPartsLayer).collider;
        return hit ? hit->Object().name : "";
    };
    const GameEntity screen = SpawnWalking("mob_towershield");
    EXPECT_EQ(partFacingTheHero(screen, GetPosition(screen) + Vector3{0, 1.1f, 0}), "shield");
    Kill(screen);
    for (int32_t life = 0; life < 2; life++) {
        Play(3);
        const GameEntity boss = Spawn("mob_brute");
        Play(2.5);
        const auto& tray = *boss.Get<CharacterViewComponent>()
                                .view->rootGameObject()
                                .GetComponentsInChildren<Gameplay::DetachableObject>()
                                .at(0);
        EXPECT_EQ(partFacingTheHero(boss, tray.Object().transform.position()), "shield");
        SetHealthShare(boss, 0.3f);
        EXPECT_TRUE(PlayUntil([&] { return tray.isLoose(); }, 15));
        Kill(boss);
    }
}

TEST_F(BotBehaviourTest, AMissileFliesByTheSpeedCurveOfItsAttack) {
    auto& attack = const_cast<BotAttackRef&>(*reference->Get<BotAttackRef>(EntityRefId("mob_soldier_shot")));
    attack.missileSpeedCurveAsset = "Weapons/Sommelier/Speed";
    const Disposable restoring([&] { attack.missileSpeedCurveAsset = {}; });
    Spawn("mob_soldier");
    const GameGroup missiles = Room().game.GetGroup<AllOf<MissileComponent>>();
    ASSERT_TRUE(PlayUntil([&] { return !missiles.IsEmpty(); }, 15));
    EXPECT_TRUE((*missiles.begin()).Get<MissileComponent>().missileSpeedCurve);
}

TEST_F(BotBehaviourTest, TheColdStoreBringsHailDownAtLowHealth) {
    const GameGroup missiles = Room().game.GetGroup<AllOf<MissileComponent, PositionComponent>>();
    const auto isRaining = [&] {
        for (const GameEntity each : missiles)
            if (each.Get<MissileComponent>().direction.y < -0.99f) return true;
        return false;
    };
    const GameEntity store = Spawn("boss_cold_store");
    EXPECT_FALSE(PlayUntil(isRaining, 6));
    SetHealthShare(store, 0.4f);
    EXPECT_TRUE(PlayUntil(isRaining, 25));
}

TEST_F(BotBehaviourTest, TheExchangeBringsAllItsBulbsBesideItsEarlierHelpers) {
    const GameEntity boss = Spawn("boss_exchange");
    ASSERT_TRUE(PlayUntil([] { return Bots().Count() == 5; }, 40)); // with four helpers, as many as it calls
    EXPECT_EQ(CountLiving(BotType::ExploderFM), 0);
    SetHealthShare(boss, 0.4f);
    EXPECT_TRUE(PlayUntil([] { return CountLiving(BotType::ExploderFM) == 3; }, 3)) << Describe(boss);
}

TEST_F(BotBehaviourTest, TheBanquetLaysTheTableWhileItCannotFindItsGuest) {
    const GameEntity boss = Spawn("mob_thething");
    Play(0.1);
    const auto& animator =
        *boss.Get<CharacterViewComponent>().view->rootGameObject().GetComponentsInChildren<Animator>().at(0);
    const auto isLaying = [&] { return animator.CurrentState().name == AnimatorName("LayTable").hash; };
    EXPECT_FALSE(PlayUntil(isLaying, 8));
    Hero().Set<InvisibleComponent>(true);
    EXPECT_TRUE(PlayUntil(isLaying, 8));
    EXPECT_FALSE(PlayUntil([&] { return !isLaying(); }, 8));
    Hero().Set<InvisibleComponent>(false);
    EXPECT_TRUE(PlayUntil([&] { return !isLaying(); }, 2));
}

TEST_F(BotBehaviourTest, NumberOneLightsOneFireAroundHimself) {
    const GameEntity boss = Spawn("boss_number_one", {0, 0, 12});
    Play(4);
    SetHealthShare(boss, 0.56f);
    const auto& life = boss.Get<HealthComponent>();
    const GameGroup fires = Room().game.GetGroup<AllOf<DamageZoneFollowCharacterComponent>>();
    int32_t most = 0;
    EXPECT_TRUE(PlayUntil([&] { // ten bullets a second
        Gameplay::ChangeHealth(boss, -0.001f * life.maxHealth);
        Play(0.1);
        most = std::max(most, fires.Count());
        return life.health < 0.5f * life.maxHealth;
    }, 10));
    EXPECT_EQ(most, 1);
}

// How many helpers of a kind there are beside the boss.
template<BotType helper> static int32_t CountHelpers(GameEntity boss) {
    return BotBehaviourTest::CountLiving(helper) - (boss.Get<PveBotCharacterComponent>().pveBotType == helper);
}
static int32_t CountFiresUnder(GameEntity boss) {
    int32_t count = 0;
    for (const GameEntity each : RoomTest::Room().game.GetGroup<AllOf<DamageZoneComponent>>()) {
        const auto& zone = each.Get<DamageZoneComponent>();
        count += Distance(zone.position, GetPosition(boss)) < zone.radius;
    }
    return count;
}

// What is there when a boss has no more than this share of its health.
struct BossPhase {
    const char* boss;
    float healthShare;
    int32_t (*countSigns)(GameEntity boss);
    int32_t count;           // in all phases so far
    bool isRepeated = false; // then there may be more
};

struct BossPhasesTest : BotBehaviourTest, testing::WithParamInterface<BossPhase> {};

TEST_P(BossPhasesTest, AreShownWhateverTheHeroDoes) {
    const auto& [kind, healthShare, countSigns, count, isRepeated] = GetParam();
    const Ref<EffectOverTimeRef> burning = reference->Get<EffectOverTimeRef>(EntityRefId("effect_burning"));
    for (const char* hardship : {"none", "stuns", "fire", "a hero at arm's length"}) {
        const GameEntity boss = Spawn(kind, {0, 0, *hardship == 'a' ? 2.5f : 12});
        Play(4);
        SetHealthShare(boss, healthShare);
        float time = 0, nextStun = 0.3f;
        EXPECT_TRUE(PlayUntil(
            [&] {
            time += float(frameTime);
            if (*hardship == 's' && time > nextStun) {
                Gameplay::TryStunCharacter(Room(), boss, 0.5f);
                nextStun = nextStun * 1.5f + 0.5f;
            }
            if (*hardship == 'f' && !boss.Has<EffectOverTimeComponent>())
                Gameplay::CreateEffectOverTimeAddEventEntity(Room().events, burning, Hero().Get<EntityIdComponent>().id,
                    boss.Get<EntityIdComponent>().id, EventLife::NextPass);
            return countSigns(boss) >= count;
        }, 20))
            << hardship << ": " << countSigns(boss) << Describe(boss);
        Play(3);
        if (!isRepeated) EXPECT_LE(countSigns(boss), count) << hardship;
        for (int32_t round = 0; round < 4 && !Bots().IsEmpty(); round++) {
            for (const GameEntity each : Bots())
                if (!each.Has<DeadComponent>()) Kill(each);
            PlayUntil([] { return Bots().IsEmpty(); }, 4);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, BossPhasesTest,
    testing::Values(BossPhase{"mob_brute", 0.45f, CountHelpers<BotType::Runner>, 2},
        BossPhase{"mob_superzyborg", 0.45f, CountHelpers<BotType::ExploderFM>, 3},
        BossPhase{"mob_flyingmenace", 0.45f, CountHelpers<BotType::FlyerRanged>, 4},
        BossPhase{"mob_thething", 0.45f, CountHelpers<BotType::Boomer>, 1, true},
        BossPhase{"boss_mother_cat", 0.6f, CountHelpers<BotType::Pouncer>, 2},
        BossPhase{"boss_mother_cat", 0.3f, CountHelpers<BotType::Pouncer>, 5},
        BossPhase{"boss_prima_donna", 0.45f, CountHelpers<BotType::Dodger>, 2},
        BossPhase{"boss_cold_store", 0.45f, CountHelpers<BotType::Rat>, 4},
        BossPhase{"boss_bandit", 0.7f, CountHelpers<BotType::Runner>, 3},
        BossPhase{"boss_bandit", 0.45f, CountHelpers<BotType::BurstShooter>, 2},
        BossPhase{"boss_jack", 0.6f, CountHelpers<BotType::BurstShooter>, 3},
        BossPhase{"boss_jack", 0.3f, CountHelpers<BotType::BurstShooter>, 6},
        BossPhase{"boss_exchange", 0.45f, CountHelpers<BotType::ExploderFM>, 3},
        BossPhase{"boss_grand_cuvee", 0.45f, CountHelpers<BotType::Boomer>, 4},
        BossPhase{"boss_geyser", 0.45f, CountHelpers<BotType::Exploder>, 3},
        BossPhase{"boss_night_mail", 0.6f, CountHelpers<BotType::Rat>, 5},
        BossPhase{"boss_night_mail", 0.3f, CountHelpers<BotType::Rat>, 10},
        BossPhase{"boss_number_one", 0.5f, CountFiresUnder, 2, true}));

// What a mind can do, some bot does.
TEST_F(BotsTest, EachTaskOfTheTreesHasItsBot) {
    std::string trees;
    for (const Ref<BotPrototypeRef> prototype : reference->GetAll<BotPrototypeRef>())
        if (const auto* owner =
                application.GetTemplates().Get(prototype->entityPath).GetComponent<BehaviourTreeOwner>())
            trees += Files::Read(Folders::Current().content + "/" + owner->tree + ".json");
    const std::vector<const Type*> types = AllTypes();
    std::set<std::string> unused;
    for (const Type* type : types) {
        const bool isBase =
            std::ranges::any_of(types, [&](const Type* other) { return other != type && other->Is(*type); });
        const std::string name = type->name.CString();
        if (type->Is(TypeOf<BehaviourNode>()) && type->fullName.Contains("AI.BehaviorTreeScripts.") && !isBase &&
            trees.find('"' + name + '"') == std::string::npos)
            unused.insert(name);
    }
    // The tree of a stunned bot stands still.
    EXPECT_EQ(unused, std::set<std::string>{"BtCondition_CheckStun"});
}

struct FaultyBotTest : BotsTest {
    void Handle(const Diagnostics::LogRecord& record) override {
        if (record.level >= Diagnostics::LogLevel::Error) errors.push_back(record.message);
    }
    std::vector<String> errors;
};

TEST_F(FaultyBotTest, IsAnErrorThatNamesItAndCostsNoOtherBot) {
    const size_t roots = application.ActiveScene().Roots().size();
    EXPECT_FALSE(Spawn("mob_any"));
    EXPECT_FALSE(Gameplay::SpawnBot(Room(), {.botAssemblyRef = reference->Get<BotAssemblyRef>(EntityRefId("mob_joe")),
                                                .spawnScale = 1,
                                                .prefabName = "Bots/Nobody"}));
    Play(0.2);
    ASSERT_EQ(errors.size(), 2);
    EXPECT_TRUE(errors[0].Contains("mob_any"));
    EXPECT_TRUE(errors[1].Contains("mob_joe") && errors[1].Contains("Bots/Nobody"));
    EXPECT_EQ(application.ActiveScene().Roots().size(), roots);
    Spawn("mob_runner");
    EXPECT_TRUE(PlayUntil([] { return HeroDamage() > 0; }, 10));
}

TEST_F(FaultyBotTest, ABrokenTreeIsAnErrorThatNamesItAndCostsNoOtherBot) {
    const Ref<BotPrototypeRef> prototype = reference->Get<BotPrototypeRef>(EntityRefId("mob_rocket_prototype"));
    auto& owner = *application.GetTemplates().Get(prototype->entityPath).GetComponent<BehaviourTreeOwner>();
    // A missing file, a file that is no tree, and a tree that needs a record which the bot lacks.
    for (const char* tree : {"Trees/Nothing", "Bots/Entity", "Trees/Samovar"}) {
        const_cast<String&>(owner.tree) = tree;
        errors.clear();
        Spawn("mob_rocket");
        Play(3);
        ASSERT_EQ(errors.size(), 1) << tree;
        EXPECT_TRUE(errors[0].Contains(tree)) << errors[0].View();
        EXPECT_FALSE(game->HasFailed());
    }
    Spawn("mob_runner");
    EXPECT_TRUE(PlayUntil([] { return HeroDamage() > 0; }, 10));
}

struct BossAttacksTest : BotBehaviourTest, testing::WithParamInterface<const char*> {};

// At full and at low health, against a hero whom it catches and one whom it doesn't.
TEST_P(BossAttacksTest, EachOneOccurs) {
    frameTime = 0.05;
    const GameEntity boss = Spawn(GetParam());
    const Gameplay::AI::BotAttacks& attacks = boss.Get<BotComponent>().config->attacks;
    Set<String> unused;
    for (const Ref<BotAttackRef> attack : attacks.GetAttacks())
        if (attack->attacks.Count() > 0) unused.Add(attack->id.id);
    for (const float speed : {1.0f, 0.01f})
        for (const float health : {1.0f, 0.3f}) {
            SetHealthShare(boss, health);
            if (speed < 1 && boss.Has<BoidsAgentComponent>()) { // straight back, as it hardly turns any more
                const Vector3 back = Normalize(Gameplay::Flattened(GetPosition(boss) - HeroPosition()));
                boss.Get<BoidsAgentComponent>().agent->Warp(
                    Navigation::Sample(HeroPosition() + back * 10, 5, -1).value());
            }
            Gameplay::AI::Mind::Of(boss)->SetSpeedCoef(speed);
            PlayUntil([&] {
                if (boss.Has<BotShootDelayTimer>() || boss.Has<SpawnerComponent>())
                    unused.Remove(attacks.currentAttackRef->id.id);
                return unused.Count() == 0;
            }, 25);
        }
    for (const String& id : unused) ADD_FAILURE() << id.View() << " " << Describe(boss);
}

// He walks round it, where blows don't reach him.
TEST_P(BossAttacksTest, NoneLeavesAHeroAloneForLong) {
    constexpr float distance = 5.5f, stepAngle = 2, patience = 13;
    frameTime = 0.05;
    const GameEntity boss = Spawn(GetParam());
    float rest = 0, side = 1;
    PlayUntil([&] {
        const Vector3 out = Normalize(Gameplay::Flattened(HeroPosition() - GetPosition(boss)));
        Vector3 position = GetPosition(boss) + Quaternion::Euler({0, side * stepAngle, 0}) * out * distance;
        position.y = HeroPosition().y;
        if (Navigation::Sample(position, 0.5f, -1))
            Gameplay::GetTransform(Hero()).position(position);
        else
            side = -side;
        rest = boss.Has<BotShootDelayTimer>() || boss.Has<BotSpecialActionComponent>() ? 0 : rest + float(frameTime);
        return rest > patience;
    }, 30);
    EXPECT_LT(rest, patience) << Describe(boss);
}

INSTANTIATE_TEST_SUITE_P(, BossAttacksTest,
    testing::Values("mob_brute", "mob_lady", "mob_superzyborg", "mob_zyborgtg", "mob_zyborg", "mob_thething",
        "mob_scorp", "mob_flyingmenace", "boss_prima_donna", "boss_cold_store", "boss_exchange", "boss_grand_cuvee",
        "boss_geyser", "boss_bandit", "boss_jack", "boss_night_mail", "boss_number_one"));

} // namespace
