#include "App/Sturdy/RandomPlay.h"
#include "Composition/ProjectGameObjectPool.h"
#include "Mvvm/BindingContext.h"
#include "Types/Random.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Image.h"

namespace {

// One game from the landing screen on, whose lists keep the views of their items for the next ones, or not.
struct Clicks final : RandomPlay {
    void TestBody() override {}

    void Begin(bool reusesViews) {
        random.seed(GTEST_FLAG_GET(random_seed));
        CreateGame();
        game->GetRootScope().Resolve<Kvd::Mvvm::BindingContext>()->Register<Kvd::Pooling::IGameObjectPool>(
            std::make_shared<Ibo::ProjectGameObjectPool>(!reusesViews));
        game->GetRootScope().Resolve<Preferences>()->SetText("offlinePlayerID_v10", String(std::string(32, '7')));
        StartCreatedGame();
        MakeRich(4);
    }

    // Returns where.
    std::string ClickSomewhere() {
        Engine::Random::Seed(random()); // new views may have drawn more numbers than old ones
        const String place = Place(), click = IsInRoom() && Below(4) == 0 ? PassTheRoom() : PressAControl();
        Play(0.3);
        return std::string(Format("{0}: {1}", place, click).View());
    }

    // Returns what is drawn: "Root/Title 100.0,20.0 300.0,60.0 1.00 1.00 1.00 0.50 Claim" is an object with its lower
    // left and upper right corner, its colour, and its text or the place of its sprite.
    // Matches are left out: they show keys or a stick, as the match before was played.
    std::set<std::string> Look() const {
        std::set<std::string> lines;
        if (IsInRoom()) return lines;
        for (const Graphic* graphic : application.FindComponents<Graphic>()) {
            const SceneObject& object = graphic->Object();
            const auto corners = graphic->GetRect().WorldCorners();
            const Color &own = graphic->color(), &tint = graphic->Tint();
            Color color = {own.r * tint.r, own.g * tint.g, own.b * tint.b, own.a * tint.a};
            for (const SceneObject* above = &object; above; above = above->Parent())
                if (const auto* group = above->GetComponent<CanvasGroup>()) color.a *= group->alpha();
            if (color.a <= 0) continue;
            const auto* label = graphic->As<Label>();
            const auto* image = graphic->As<Image>();
            std::ostringstream line;
            line << object.Path().View() << std::fixed << std::setprecision(1);
            for (const int32_t corner : {0, 2}) line << ' ' << corners[corner].x << ',' << corners[corner].y;
            line << std::setprecision(2);
            for (const float part : {color.r, color.g, color.b, color.a}) line << ' ' << part;
            if (label) line << ' ' << label->text().View();
            if (image && image->sprite()) line << ' ' << image->sprite()->rect.x << ',' << image->sprite()->rect.y;
            lines.insert(line.str());
        }
        return lines;
    }
};

} // namespace

// Whatever a view has shown before, nobody may see that. Another --gtest_random_seed clicks elsewhere.
TEST(ReusedViewsTest, LookLikeNewOnes) {
    constexpr int32_t clickCount = 200;
    std::vector<std::string> clicks;
    std::vector<std::set<std::string>> looks;
    for (const bool reusesViews : {false, true}) {
        Clicks player;
        player.Begin(reusesViews);
        for (int32_t i = 0; i < clickCount; i++) {
            const std::string click = player.ClickSomewhere();
            std::set<std::string> look = player.Look();
            if (!reusesViews) {
                clicks.push_back(click);
                looks.push_back(std::move(look));
                continue;
            }
            ASSERT_EQ(click, clicks[i]);
            std::vector<std::string> isSeen, isExpected; // without what is the same
            std::ranges::set_difference(look, looks[i], std::back_inserter(isSeen));
            std::ranges::set_difference(looks[i], look, std::back_inserter(isExpected));
            ASSERT_EQ(isSeen, isExpected) << click;
        }
    }
}
