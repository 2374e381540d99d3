#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Scene/Instantiate.h"
#include "Shell/Common/TableStringBuilder.h"
#include "Shell/WeaponStats/StatComparisonView.h"
#include "Shell/Widgets/ScrollThresholds.h"
#include "Shell/Widgets/SliderViewModel.h"
#include "Ui/Button.h"
#include "UiSupport/UiTest.h"

namespace Kvd {

namespace {

using Kvd::Ibo::UI::Meta::SliderViewModel;

TEST(SliderViewModelTest, StopsAtItsLimitsUnlessItCycles) {
    const auto slider = SliderViewModel::FromValues(2, 1, 3, 1);
    slider->next.Execute();
    slider->next.Execute();
    EXPECT_EQ(slider->valueStr.value(), "3");
    slider->cycle.value(true);
    slider->next.Execute();
    EXPECT_EQ(slider->value.value(), 1);
}

TEST(ScrollThresholdsTest, AnArrowWorksWhileContentIsHiddenOnItsSide) {
    const Kvd::Ibo::UI::Meta::ScrollThresholdsViewModel arrows;
    arrows.onScrollOffsets.OnNext({0, -50, 0, 0});
    EXPECT_TRUE(arrows.rightBtn.CanExecute().value());
    EXPECT_FALSE(arrows.leftBtn.CanExecute().value());
}

TEST(TableStringBuilderTest, AlignsCellsToTheRight) {
    EXPECT_EQ(Kvd::Ibo::UI::TableStringBuilder().AddLine({"a", "b"}).AddLine({"10"}).BuildString(1),
        " ---+--\n  a | b\n ---+--\n 10 |  \n ---+--");
}

using StatComparisonTest = UiTest;

TEST_F(StatComparisonTest, SignAndColourTellWhetherTheNewValueIsBetter) {
    auto& view = screen.AddComponent<::Gameplay::HUD::StatComparisonView>();
    view.statValue = &AddRect(screen, {50, 50}).Object().AddComponent<Label>();
    view.barContainer = view.barCurrentProgress = &AddRect(screen, {100, 10});
    view.barPositiveProgress = &AddRect(screen, {10, 10}).Object().AddComponent<Image>();
    view.barNegativeProgress = &AddRect(screen, {10, 10}).Object().AddComponent<Image>();
    view.valuesMixedFmt = "{value_diff} {color_diff}";
    for (const bool isLowerBetter : {false, true})
        for (const double newValue : {1, 3}) {
            view.Show({.currentValue = 2, .newValue = newValue, .maxValue = 9, .inversed = isLowerBetter});
            EXPECT_EQ(view.statValue->text(), (newValue < 2) == isLowerBetter ? "+1 00FF00FF" : "-1 FF0000FF");
        }
}

using TipTest = UiTest;

TEST_F(TipTest, OpensInsideTheScreenAndBesideItsTarget) {
    const String content = Folders::FindContent();
    Folders::SetCurrent({content, content, content, content});
    Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
    for (const Vector2 corner : {Vector2(-470, -220), Vector2(470, -220), Vector2(-470, 220), Vector2(470, 220)}) {
        RectTransform& target = AddRect(screen, {50, 50}, corner);
        auto& button = target.Object().AddComponent<Button>();
        const SceneObject& tip = Instantiate(application.GetTemplates().Get("Controls/Tip"), &target.Object());
        RunFrame();
        button.clicked.OnNext();
        RunFrame();
        RunFrame();
        const SceneObject& bubble = *tip.Children()[0];
        ASSERT_TRUE(bubble.IsActive());
        const Rect shown = Rect::Around(bubble.GetComponent<RectTransform>()->WorldCorners());
        EXPECT_TRUE(shown.x >= 0 && shown.y >= 0 && shown.XMax() <= 1000 && shown.YMax() <= 500)
            << corner.x << corner.y;
        EXPECT_FALSE(shown.Contains(corner + Vector2(500, 250)));
    }
}

} // namespace

} // namespace Kvd
