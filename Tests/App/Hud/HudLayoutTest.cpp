#include "App/Hud/CampaignHudTest.h"
#include "Hero/Controls/Controls.h"
#include "Screens/HudCustomization/AdjustableHudViewElement.h"
#include "Shell/Navigation/ShowScreens.h"

namespace {

using namespace Kvd::Features::Gameplay::HudCustomization;

struct HudLayoutTest : CampaignHudTest {
    void OpenEditor() {
        (*Get<Ibo::UI::Meta::ShowHudCustomizationDialog>())({}).Detach();
        Play(1);
    }
    // Finds an element of the HUD, or its stand-in in the editor.
    AdjustableHudViewElement& Element(const String& name, bool isInHud) {
        for (AdjustableHudViewElement* element : application.FindComponents<AdjustableHudViewElement>())
            if (element->elementName() == name && element->Object().Path().StartsWith("Hud/") == isInHud)
                return *element;
        throw InvalidOperationException("There is no " + name);
    }
    void Drag(const String& name, Vector2 offset) {
        const Vector2 start = CentreOf(Element(name, false).Object());
        Press(start);
        Move(start + offset / 2);
        Move(start + offset);
        Release();
    }
};

TEST_F(HudLayoutTest, TheEditorShowsEveryElementWhereTheMatchHasIt) {
    EnterRun();
    OpenEditor();
    const auto elements = application.FindComponents<AdjustableHudView>().front()->elements();
    EXPECT_EQ(elements.size(), Get<IHudCustomizationModel>()->hudElementModels().size());
    for (const AdjustableHudViewElement* element : elements)
        EXPECT_LT(Length(CentreOf(element->Object()) - CentreOf(Element(element->elementName(), false).Object())), 0.5f)
            << element->elementName().View();
}

TEST_F(HudLayoutTest, OnlyASavedLayoutReachesTheMatchAndSurvivesARestart) {
    OpenEditor();
    Drag("Weapons", {0, 90});
    PressBack();
    EXPECT_TRUE(Get<IHudCustomizationModel>()->isDefaultLayout());
    OpenEditor();
    Drag("Health", {40, 120});
    ClickOn("Save");
    StartGame();
    EnterRun();
    EXPECT_LT(Length(Element("Health", true).Read().pos - Vector2(40, 120)), 0.5f);
    EXPECT_EQ(Element("Weapons", true).Read().pos, Vector2());

    OpenEditor();
    ClickOn("Reset");
    PressBack(); // the editor pauses the match
    Play(1);
    EXPECT_EQ(Element("Health", true).Read().pos, Vector2());
    StartGame();
    EXPECT_TRUE(Get<IHudCustomizationModel>()->isDefaultLayout());
}

TEST_F(HudLayoutTest, TheStickWorksWhereverItIs) {
    OpenEditor();
    const Vector2 rest = CentreOf(Element("Rest", false).Object());
    Vector2 position = rest;
    for (const Vector2 next : {Vector2(900, 300), Vector2(1279, 1), Vector2(200, 700), rest}) {
        Drag("Rest", next - position);
        ClickOn("Save");
        if (!IsInRoom()) EnterRun();
        Play(0.5);
        position = CentreOf(Element("Rest", true).Object());
        EXPECT_LT(Length(position - next), 1);
        Press(position);
        Move(position + Vector2(0, next.y > 400 ? -50 : 50));
        EXPECT_NE(input.controls.GetAxis(Gameplay::Controls::Vertical), 0) << position.x << ", " << position.y;
        EXPECT_EQ(input.controls.GetAxis(Gameplay::Controls::RotateY), 0);
        Release();
        OpenEditor();
    }
}

TEST_F(HudLayoutTest, AnElementCannotBeDraggedOffTheScreen) {
    OpenEditor();
    Drag("Health", {-2000, 0});
    EXPECT_NEAR(CentreOf(Element("Health", false).Object()).x, 0, 0.5f);
}

TEST_F(HudLayoutTest, AnElementMayStickOutOverTheEdge) {
    OpenEditor();
    Drag("Health", {-150, 0});
    ClickOn("Save");
    EnterRun();
    Play(0.5);
    EXPECT_NEAR(Element("Health", true).Read().pos.x, -150, 0.5f);
}

TEST_F(HudLayoutTest, AnElementStaysOnANarrowerScreen) {
    const auto resize = [this](float width) {
        input.screen = {int32_t(width), 720, 160, {0, 0, width, 720}};
        Play(0.1);
    };
    resize(1680);
    OpenEditor();
    Drag("Extras", {-1500, 0});
    ClickOn("Save");
    EnterRun();
    for (const auto& [width, centre] : {std::pair(960, 0), {1680, 92}, {960, 0}}) {
        resize(width);
        EXPECT_NEAR(CentreOf(Element("Extras", true).Object()).x, centre, 1) << width;
    }

    OpenEditor();
    EXPECT_GE(CentreOf(Element("Extras", false).Object()).x, 0);
    Drag("Health", {40, 120});
    ClickOn("Save");
    Play(0.1);
    EXPECT_GE(CentreOf(Element("Extras", true).Object()).x, 0) << "a changed layout is applied anew";
}

} // namespace
