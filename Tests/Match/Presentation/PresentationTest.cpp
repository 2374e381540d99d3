#include "Bots/Views/BaseBotAnimation.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Player.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Vfx.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/Vfx/VFXHandlerAggregator.h"
#include "Core/Views/BotAnimations.h"
#include "Core/Views/IThirdPersonView.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Match/MatchTest.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "Support/TempFolder.h"

namespace {

struct Body final : Component, IThirdPersonView {
    Handle<SceneObject> MuzzleTransform() const override { return nullptr; }
    std::span<const Handle<SceneObject>> AdditionalMuzzleTransforms() const override { return {}; }
    SceneObject& rootGameObject() const override { return Object(); }
    Handle<IBotCharacterFX> BotCharacterSFX() const override { return nullptr; }
    Handle<SceneObject> elementalEffectFXTransform() const override { return nullptr; }
    Handle<SkinnedMeshRenderer> bodyRenderer() const override { return nullptr; }
    Handle<SceneObject> ChainLightningNode() const override { return &Object(); }
};

struct Flash final : Component, Kvd::Gameplay::VFXs::IVFXHandler {
    void Play() override { count++; }
    void Stop() override {}
    void SetActive(bool) override {}
    void Evaluate(float) override {}
    bool IsAvailable() const override { return true; }

    int32_t count = 0;
};

using PresentationTest = MatchTest;

} // namespace

TEST_F(PresentationTest, TheWeaponWearsTheLatestMaterial) {
    auto& hands = bodies[0]->AddComponent<TestHands>();
    hero.Add<FirstPersonViewComponent>(&hands);
    hero.Add<MaterialReplacementsComponent>();
    const EntityId first{101}, second{102}, third{103};
    const auto add = [&](EntityId cause, const char* material) {
        CreateEvent<AddMaterialReplacementEventComponent>(contexts.events, cause, Id(hero), material, false);
    };
    const auto remove = [&](EntityId cause) {
        CreateEvent<RemoveMaterialReplacementEventComponent>(contexts.events, cause, Id(hero), false);
        Pass();
        return hands.material;
    };
    add(first, "ice");
    add(second, "fire");
    add(third, "glass");
    EXPECT_EQ(remove(third), "fire");
    EXPECT_EQ(remove(first), "fire");
    EXPECT_EQ(remove(first), "fire");
    EXPECT_TRUE(remove(second).IsNullOrEmpty());
    EXPECT_EQ(hands.regular, "own");
}

TEST_F(PresentationTest, LightningLeadsFromOneCharacterToTheNext) {
    prototype.height = 2;
    bodies[1]->transform.position({0, 0, 4});
    bot.Add<ThirdPersonViewComponent>(&bodies[1]->AddComponent<Body>());
    CreateEvent<ChainLightingHitEventComponent>(
        contexts.events, List<EntityId>{Id(hero), Id(bot)}, HitEffectType::None, List<String>{"Lightning", "Sparks"});
    MatchSystemEntry::Find("ChainLightningVFXSystem")->make(contexts)->Execute();
    using Kvd::Features::Gameplay::Vfx::Components::LightningComponent;
    using Kvd::Features::Gameplay::Vfx::Components::ParentComponent;
    const auto& lightning = contexts.vfx.GetGroup<AllOf<LightningComponent>>().Single().Get<LightningComponent>();
    EXPECT_EQ(lightning.endPos, Vector3(0, 1.5f, 4));
    EXPECT_TRUE(lightning.startTransform.Get() == bodies[0].get() && lightning.endTransform.Get() == bodies[1].get());
    const auto sparks = contexts.vfx.GetGroup<AllOf<ParentComponent>, NoneOf<LightningComponent>>().Single();
    EXPECT_EQ(sparks.Get<ParentComponent>().parent.Get(), bodies[1].get());
}

TEST_F(PresentationTest, HitsBleedOrKickTheView) {
    common.bloodFX = "Blood";
    common.environmentFX = "Dust";
    common.environmentRicochetFX = "Sparks";
    auto& hands = bodies[0]->AddComponent<TestHands>();
    hero.Add<FirstPersonViewComponent>(&hands);
    bodies[1]->transform.position({0, 0, 4});
    const auto show = [&](GameEntity target, HitEffectType type, HitWeaponEventComponent weapon = {}) {
        CreateEvent<HitPresentationEventComponent>(
            contexts.events, Id(bot), target ? Id(target) : EntityId::None, type, Vector3(), Vector3(), Vector3())
            .Add<HitWeaponEventComponent>(weapon);
        MatchSystemEntry::Find("HitPresentationSystem")->make(contexts)->Execute();
        for (const EventsEntity event : contexts.events.Entities()) event.Destroy();
        String shown;
        for (const VfxEntity effect : contexts.vfx.Entities()) {
            shown = effect.Get<Kvd::Features::Gameplay::Vfx::Components::PrefabComponent>().path;
            effect.Destroy();
        }
        return shown;
    };
    EXPECT_EQ(show(bot, HitEffectType::Body), "Blood");
    EXPECT_EQ(show(nullptr, HitEffectType::Environment), "Dust");
    EXPECT_EQ(show(nullptr, HitEffectType::Environment, {.isRicochet = true}), "Sparks");
    EXPECT_EQ(show(bot, HitEffectType::Body, {.customVfx = "Ice"}), "Ice");
    EXPECT_TRUE(show(hero, HitEffectType::Body).IsNullOrEmpty());
    EXPECT_EQ(hands.hit, Vector3(0, 0, -1));
}

TEST_F(PresentationTest, KillsFlashWhileTheKillerIsInvisible) {
    const auto& flash = bodies[0]->AddComponent<Flash>();
    auto& effect = bodies[0]->AddComponent<VFXHandlerAggregator>();
    effect.Init();
    hero.Add<InvisibilitySkillViewComponent>().killEffectView = &effect;
    const auto kill = [&] {
        CreateEvent<KillEventComponent>(contexts.events, Id(hero), Id(bot));
        MatchSystemEntry::Find("UpdateInvisibilityKillViewSystem")->make(contexts)->Execute();
        for (const EventsEntity event : contexts.events.Entities()) event.Destroy();
        return flash.count;
    };
    EXPECT_EQ(kill(), 0);
    hero.Add<InvisibilitySkillComponent>();
    EXPECT_EQ(kill(), 1);
}

// The parts of these views are written in their template, where those of the game's bots are made of their models.
TEST(BotViewsTest, AnAuthoredFlyerKeepsItsPartsUntilItFalls) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), folder.Path()});
    Files::Write(folder / "Moth.json", R"({
        "components": ["Animator", "BaseBotAnimation", { "@type": "FlyingRangerFX", "_fxObject": "Glow" },
            { "@type": "PveBotDeathAnimation", "rigidbodies": ["Body"] }],
        "children": [{ "name": "Glow" }, { "name": "Body", "components": ["Rigidbody"] }] })");
    Application application;
    SceneObject& moth = Instantiate(application.GetTemplates().Get("Moth"));
    const auto state = [&] {
        application.RunFrame(0.1);
        return std::pair(moth.FindChild("Glow")->IsActive(), moth.FindChild("Body")->transform.position().y == 0);
    };
    auto& driver = *moth.GetComponent<Gameplay::BaseBotAnimation>();
    for (int32_t life = 0; life < 2; life++) {
        EXPECT_EQ(state(), std::pair(true, true));
        driver.isStunned(true);
        EXPECT_EQ(state(), std::pair(false, true));
        driver.isStunned(false);
        EXPECT_EQ(state(), std::pair(true, true));
        EXPECT_TRUE(moth.GetComponent<Gameplay::ICharacterDeathRagdoll>()->PlayDeath());
        EXPECT_EQ(state(), std::pair(false, false));
        moth.activeSelf(false); // as in its pool
        moth.activeSelf(true);
    }
}
