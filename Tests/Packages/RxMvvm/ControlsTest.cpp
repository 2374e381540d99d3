#include "RxMvvm/Destruction.h"
#include "RxMvvm/NullGraphic.h"
#include "Types/Describe.h"
#include "Ui/Button.h"
#include "UiSupport/ViewTest.h"

namespace Jub::RxMvvm {

struct Farewell final : Component, IDestruction {
    void Destroy() override { isLeaving = true; }

    bool isLeaving = false;
};
DESCRIBED(Farewell)
DESCRIBE(Farewell, BASE(Component))

struct SafeViewModel {
    void Open() { opened++; }

    int32_t opened = 0;
};
DESCRIBED(SafeViewModel)
DESCRIBE(SafeViewModel, ACTIONS(Open))

namespace {

struct Controls : Kvd::Mvvm::ViewTest {};

} // namespace

TEST_F(Controls, ObjectsMayLeaveInTheirOwnWay) {
    const Handle<SceneObject> plain = &screen.AddChild("plain"), polite = &screen.AddChild("polite");
    const auto& farewell = polite->AddComponent<Farewell>();
    for (const auto& object : {plain, polite}) Destroy(*object);
    RunFrame();
    EXPECT_FALSE(plain);
    ASSERT_TRUE(polite);
    EXPECT_TRUE(farewell.isLeaving);
}

TEST_F(Controls, AnAreaThatIsNeverSeenCatchesPointers) {
    SceneObject& area = AddRect(screen, {100, 100}).Object();
    area.AddComponent<NullGraphic>();
    int32_t clicks = 0;
    const Disposable listening = area.AddComponent<Button>().clicked.Subscribe([&] { clicks++; });
    RunFrame();
    EXPECT_TRUE(ui.Draws().empty());
    Click({520, 270});
    EXPECT_EQ(clicks, 1);
}

TEST_F(Controls, TapsInTheRightOrderOpenTheSafe) {
    SceneObject& view = Show(R"({ "components": [ { "@type": "RectTransform" }, { "@type": "UIBindings" },
        { "@type": "SecretTapsDetectorService", "rects": [[0, 0, 0.2, 0.2], [0.8, 0.8, 0.2, 0.2]],
          "tapSequence": [0, 1, 1], "onSecretTapsDetected": { "calls": [ { "target": "", "action": "Open" } ] } } ] })");
    const auto safe = std::make_shared<SafeViewModel>();
    const auto binding = Kvd::Mvvm::BindView(view, safe, context);
    const Vector2 upperLeft{100, 450}, lowerRight{900, 50};
    const auto tap = [&](std::initializer_list<Vector2> places) {
        for (const Vector2 place : places) Click(place);
        return std::exchange(safe->opened, 0);
    };
    EXPECT_EQ(tap({upperLeft, lowerRight, lowerRight}), 1);
    EXPECT_EQ(tap({lowerRight, lowerRight}), 0);
    EXPECT_EQ(tap({upperLeft, upperLeft, lowerRight, lowerRight}), 0);

    EXPECT_EQ(tap({upperLeft, lowerRight}), 0);
    for (int i = 0; i < 6; i++) RunFrame(); // too long
    EXPECT_EQ(tap({lowerRight}), 0);

    EXPECT_EQ(tap({upperLeft, lowerRight}), 0);
    Press(lowerRight);
    for (int i = 0; i < 6; i++) RunFrame();
    Release();
    EXPECT_EQ(tap({}), 0);
}

} // namespace Jub::RxMvvm
