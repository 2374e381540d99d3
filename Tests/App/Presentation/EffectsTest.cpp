#include "App/RoomTest.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Vfx.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Files/Files.h"
#include "Models/Figure.h"
#include "Particles/ParticleSystem.h"
#include "Physics/Collider.h"
#include "Presentation/Hands/FirstPersonView2.h"
#include "Presentation/Vfx/VfxGenericView.h"
#include "Presentation/WeaponModels/WeaponScript.h"
#include "Records/Hazards.h"
#include "Records/Projectiles.h"
#include "Records/Skills.h"
#include "Records/Weapons.h"
#include "Render/Camera.h"

namespace {

using Kvd::Features::Gameplay::Vfx::Presentation::VfxGenericView;

struct EffectsTest : RoomTest {
    void Handle(const Diagnostics::LogRecord& record) override {
        if (!isErrorExpected) return RoomTest::Handle(record);
        errors += record.level >= Diagnostics::LogLevel::Error;
    }

    bool isErrorExpected = false;
    int32_t errors = 0;

    // The templates below a folder of the content whose files end in this way.
    static std::vector<String> Templates(const String& folder, std::string_view ending) {
        const String content = Folders::Current().content + "/";
        std::vector<String> paths;
        for (const String& file : Files::Below(content + folder))
            if (const std::string_view path = file.View(); path.ends_with(std::string(ending) + ".json"))
                paths.emplace_back(path.substr(content.View().size(), path.size() - content.View().size() - 5));
        return paths;
    }
    static Gameplay::Views::FirstPersonView2& Rig() {
        return dynamic_cast<Gameplay::Views::FirstPersonView2&>(
            *Hero().Get<FirstPersonViewComponent>().firstPersonView);
    }
};

TEST_F(EffectsTest, EveryScriptOfWeaponModelsIsInTheGame) {
    std::set<std::string_view> unused = {
        "WeaponDummiesProvider", "WeaponSwitchShuriken", "ZippoFxSwitch", "WeaponMotionBlur"};
    for (const Type* type : AllTypes())
        if (type->Is(TypeOf<Gameplay::WeaponScript>())) unused.insert(ShortName(type->name));
    std::vector<String> templates = Templates("Weapons", "/FirstPerson");
    for (String& path : Templates("Bots", "")) templates.push_back(std::move(path));
    for (const String& path : templates)
        for (const Component* script : application.GetTemplates().Get(path).GetComponentsInChildren<Component>(true))
            unused.erase(ShortName(TypeOf(*script).name));
    // The base class, and a readout for tuning.
    EXPECT_EQ(unused, (std::set<std::string_view>{"ElementalWeaponEffectValueView", "WeaponScript"}));
}

TEST_F(EffectsTest, ABurstAboveATableThrowsItsRingOnTheFloor) {
    Enter("region=region_03,room=2,seed=5");
    const auto solids = application.FindComponents<Collider>();
    const auto table = std::ranges::find(solids, "table", [](const Collider* each) { return each->Object().name; });
    ASSERT_NE(table, solids.end());
    VfxEntityFactory(Room().vfx)
        .Play("Effects/Explosion", (*table)->Bounds().center() + Vector3{0, 1, 0}, nullptr, Vector3{1, 0, 0});
    Play(0.1);
    int32_t rings = 0;
    for (const ParticleSystem* system : application.FindComponents<ParticleSystem>()) {
        if (system->Particles().empty() || system->Object().name != "Ring") continue;
        const Transform& ring = system->Object().transform;
        EXPECT_NEAR(ring.position().y, 0, 0.1);
        EXPECT_LT((ring.rotation() * Vector3{0, 0, 1}).y, -0.99f);
        rings++;
    }
    EXPECT_EQ(rings, 1);
}

TEST_F(EffectsTest, TheRingOfABurstReachesAsFarAsItHurts) {
    constexpr float radius = 4;
    std::set<String> bursts = {"Effects/Burst"}; // of guests
    for (const Ref<ProjectilePropertiesRef> grenade : reference->GetAll<ProjectilePropertiesRef>())
        bursts.insert(grenade->explosionFX);
    for (const Ref<MinePropertiesRef> mine : reference->GetAll<MinePropertiesRef>()) bursts.insert(mine->explosionFX);
    for (const Ref<AirStrikeRef> strike : reference->GetAll<AirStrikeRef>()) bursts.insert(strike->shotHitFX);
    for (const Ref<WeaponAssetsRef> weapon : reference->GetAll<WeaponAssetsRef>())
        if (const auto shot = weapon->weaponProjectilePropertiesRef) bursts.insert(shot->explosionFX);
    Enter();
    for (const String& burst : bursts) {
        VfxEntityFactory(Room().vfx).PlayScalable(burst, HeroPosition(), nullptr, radius);
        float reach = 0;
        PlayUntil([&] {
            for (const ParticleSystem* system : application.FindComponents<ParticleSystem>())
                if (system->Object().name == "Ring" && !system->Particles().empty())
                    reach = std::max(reach, Length(system->Object().transform.LocalToWorld().Column(0)) *
                                                system->Particles()[0].size.x / 2);
            return false;
        }, 1);
        EXPECT_NEAR(reach, radius, 0.3) << burst.View();
    }
    for (const Ref<ExplosiveBarrelRef> barrel : reference->GetAll<ExplosiveBarrelRef>()) {
        const SceneObject& ring = *application.GetTemplates().Get(barrel->assetPath).FindChild("Blast/Ring");
        const float size = ring.GetComponent<ParticleSystem>()->startSize.max.x;
        EXPECT_NEAR(Length(ring.transform.LocalToWorld().Column(0)) * size / 2, barrel->explosionRadius, 0.1);
    }
}

TEST_F(EffectsTest, EachPlaysAndGoesBackToItsPoolTwice) {
    Enter();
    for (int32_t life = 0; life < 2; life++) {
        size_t played = 0;
        for (const String& path : Templates("Effects", "")) {
            if (!application.GetTemplates().Get(path).GetComponent<VfxGenericView>()) continue;
            VfxEntityFactory(Room().vfx).Play(path, HeroPosition(), nullptr, Vector3{0, 1, 0});
            played++;
        }
        ASSERT_GT(played, 30u);
        EXPECT_TRUE(PlayUntil([&] { return application.FindComponents<VfxGenericView>().size() == played; }, 1));
        EXPECT_TRUE(PlayUntil([&] { return application.FindComponents<VfxGenericView>().empty(); }, 6));
    }
    for (const VfxGenericView* pooled : application.FindComponents<VfxGenericView>(true))
        for (const auto* system : pooled->Object().GetComponentsInChildren<ParticleSystem>(true))
            EXPECT_TRUE(system->Particles().empty()) << pooled->Object().name.View();
}

TEST_F(EffectsTest, AMissingOneIsReportedOnceAndTheMatchGoesOn) {
    Enter();
    isErrorExpected = true;
    for (int32_t i = 0; i < 3; i++) {
        VfxEntityFactory(Room().vfx).Play("Effects/NoSuchEffect", HeroPosition(), nullptr);
        Play(0.2);
    }
    EXPECT_EQ(errors, 1);
    EXPECT_TRUE(IsInRoom());
    EXPECT_TRUE(Room().vfx.GetGroup<AllOf<EntityIdComponent>>().IsEmpty());
}

TEST_F(EffectsTest, AWeaponIsPutAwayBeforeTheNextOneIsDrawn) {
    Enter("map=map_test,weapon=chef");
    const auto seenHands = [] {
        std::vector<Figure*> figures = Rig().weaponRootTransform->GetComponentsInChildren<Figure>();
        std::erase_if(figures, [](const Figure* figure) { return !figure->enabled(); });
        std::set<SceneObject*> hands;
        for (const Figure* figure : figures)
            hands.insert(
                &figure->Object().GetComponentInParents<Gameplay::Views::FirstPersonActionHandsView>()->Object());
        return hands;
    };
    Play(1);
    const auto before = seenHands();
    const auto next = Gameplay::CreateWeaponConfiguration(
        Room().singleton, reference->Get<WeaponRef>(EntityRefId("wpn_m_icebox_r01")));
    Rig().CreateWeaponView(next);
    Rig().SwitchToWeapon(EntityRefId(next->weaponId), false);
    Play(0.1);
    EXPECT_EQ(seenHands(), before);
    Play(0.2);
    EXPECT_EQ(seenHands(), std::set{&Rig().GetCurrentActionHands()->Object()});
}

TEST_F(EffectsTest, AWeaponFromAStandIsDrawnByAClipOfItsOwn) {
    Enter();
    const char *icebox = "wpn_m_icebox_r01", *valets = "wpn_s_valets_r01";
    for (const auto [id, isFromStand] :
        {std::pair{icebox, true}, {valets, false}, {icebox, false}, {valets, true}, {icebox, false}}) {
        const auto weapon =
            Gameplay::CreateWeaponConfiguration(Room().singleton, reference->Get<WeaponRef>(EntityRefId(id)));
        Rig().CreateWeaponView(weapon);
        Rig().SwitchToWeapon(EntityRefId(weapon->weaponId), isFromStand);
        Play(0.3);
        const auto* hands = Rig().GetCurrentActionHands()->As<Gameplay::Views::FirstPersonActionHandsView>();
        EXPECT_EQ(hands->animator().CurrentState().name, AnimatorName(isFromStand ? "FirstDraw" : "Draw").hash) << id;
    }
}

TEST_F(EffectsTest, AllHandsLoadAndWeaponsHaveTheirAnchorsAndClips) {
    Enter();
    const std::vector<String> paths = Templates("Weapons", "/FirstPerson");
    ASSERT_GE(paths.size(), 16u);
    std::vector<ActionHandsRef> records(paths.size());
    for (size_t i = 0; i < paths.size(); i++) {
        SCOPED_TRACE(paths[i].CString());
        records[i].mainFP = paths[i];
        Rig().CreateActionHandsView(&records[i]);
        const auto* weapon = Rig().SwitchToActionHands(&records[i])->As<Gameplay::Views::FirstPersonWeaponView2>();
        Play(0.5);
        if (!weapon) continue;
        const Vector3 muzzle = weapon->activeAnchors().fireTransform->transform.position();
        EXPECT_GT((Rig().viewRotation().Inverse() * (muzzle - Rig().viewPosition())).z, 0.5f);
        for (const char* clip : {"Shot01", "Reload", "Throw", "FirstDraw"})
            EXPECT_GT(Gameplay::Views::FindClipLength(weapon->animator(), clip), 0) << clip;
    }
    Leave();
}

TEST_F(EffectsTest, AThrowIsStretchedToItsTimeAndAKickNeverMovesTheAim) {
    Enter();
    Play(0.5);
    const Animator& hands =
        Rig().GetCurrentActionHands()->As<Gameplay::Views::FirstPersonActionHandsView>()->animator();
    const auto isIn = [&](const char* state) {
        return hands.CurrentState(hands.LayerIndex("LeftHand")).name == AnimatorName(state).hash;
    };
    Rig().StartThrowGrenade(1.3f);
    Play(0.6);
    EXPECT_TRUE(isIn("Throw"));
    Play(0.9);
    EXPECT_TRUE(isIn("Holding"));

    const Transform& drawn = Rig().viewCamera()->Object().transform;
    const Quaternion aim = Rig().viewRotation();
    Rig().Hit({1, 0, 0});
    Play(0.07);
    EXPECT_GT(Length(drawn.localPosition()), 0.01f);
    EXPECT_EQ(Rig().viewRotation(), aim);
    Play(0.5);
    EXPECT_LT(Length(drawn.localPosition()), 1e-4f);
}

} // namespace
