#include "App/Bots/BotsTest.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Views/DeathViews.h"
#include "Core/Views/IDetachablePartsView.h"
#include "Core/Views/IThirdPersonView.h"
#include "Models/Figure.h"
#include "Physics/Rigidbody.h"
#include "Presentation/Vfx/VfxGenericView.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"

namespace {

struct BodiesTest : BotsTest {
    template<class T> Ref<T> Record(const String& id) const { return reference->Get<T>(EntityRefId(id)); }
    GameEntity Stand(const String& kind, Ref<ElementalShieldRef> shield = nullptr) const {
        return Gameplay::SpawnStaticBot(
            Room(), Record<BotAssemblyRef>(kind), HeroPosition() + Vector3{0, 0, 6}, {}, false, shield);
    }
    static SceneObject& ViewOf(GameEntity bot) { return bot.Get<ThirdPersonViewComponent>().view->rootGameObject(); }
};

TEST_F(BodiesTest, AViewThatIsUsedAgainShowsNothingOfItsLastLife) {
    const GameEntity first = Stand("mob_runner");
    SceneObject& view = ViewOf(first);
    const std::vector<Figure*> figures = view.GetComponentsInChildren<Figure>();
    SceneObject& suitcase = view.GetComponentsInChildren<Rigidbody>().at(0)->Object();
    first.Get<DetachablePartsViewComponent>().detachablePartsView->ApplyForce({0, 0, 5}, suitcase);
    Gameplay::TrySlowdownCharacter(Room(), first, 60, 0.5f, Record<ElementalEffectVisualRef>("effect_chilled"));
    Play(0.5);
    ASSERT_EQ(suitcase.Parent(), nullptr);
    ASSERT_GT(figures[0]->tint.a, 0);
    first.Get<DecapitationEffectComponent>().decapitationEffect->Play();
    Kill(first);
    ASSERT_TRUE(PlayUntil([&] { return figures[0]->dissolve > 0; }, 5));
    ASSERT_TRUE(PlayUntil([&] { return !first; }, 5));
    Play(0.2);

    ASSERT_EQ(&ViewOf(Stand("mob_runner")), &view);
    Play(0.2);
    EXPECT_EQ(view.GetComponentsInChildren<Figure>(), figures);
    for (const Figure* figure : figures) EXPECT_EQ(figure->dissolve + figure->flash + figure->tint.a, 0);
    EXPECT_EQ(figures[0]->Find("head")->transform.localScale().x, 1);
    EXPECT_GT(figures[0]->Find("head")->transform.position().y - view.transform.position().y, 1.2f);
}

TEST_F(BodiesTest, AFrozenGuestIsBlueAlsoAfterHisSlowdown) {
    const auto chilled = Record<ElementalEffectVisualRef>("effect_chilled");
    const GameEntity bot = Stand("mob_runner");
    Gameplay::TrySlowdownCharacter(Room(), bot, 0.5f, 0.5f, chilled);
    Gameplay::TryStunCharacter(Room(), bot, 60, chilled);
    Play(1);
    EXPECT_FALSE(bot.Has<SlowdownComponent>());
    EXPECT_GT(ViewOf(bot).GetComponentsInChildren<Figure>()[0]->tint.a, 0);
}

TEST_F(BodiesTest, FlamesDontWaitForTheNextBodyWhenABurningGuestVanishes) {
    using Kvd::Features::Gameplay::Vfx::Presentation::VfxGenericView;
    const GameEntity first = Stand("mob_runner");
    SceneObject& view = ViewOf(first);
    const auto& effects = reference->GetAll<EffectOverTimeRef>();
    const auto seen =
        std::ranges::find_if(effects, [](Ref<EffectOverTimeRef> effect) { return bool(effect->presentationRef); });
    first.Add<EffectOverTimeComponent>().effects.Add({.effectOverTimeRef = *seen, .duration = 60});
    ASSERT_TRUE(PlayUntil([&] { return !view.GetComponentsInChildren<VfxGenericView>().empty(); }, 2));
    first.Set<ToDeleteComponent>(true);
    Play(0.2);

    ASSERT_EQ(&ViewOf(Stand("mob_runner")), &view);
    Play(0.2);
    EXPECT_TRUE(view.GetComponentsInChildren<VfxGenericView>().empty());
}

TEST_F(BodiesTest, EveryElementHasAShieldForAnyKindOfBot) {
    for (const Ref<ElementalDamageTagRef> element : reference->GetAll<ElementalDamageTagRef>()) {
        Run().elementalDamageTagRef = element;
        const GameEntity bot = Stand("mob_rat", Record<ElementalShieldRef>("shield_fire"));
        Play(0.2);
        EXPECT_TRUE(bot.Has<ElementalShieldComponent>()) << element->id.id.View();
    }
}

} // namespace
