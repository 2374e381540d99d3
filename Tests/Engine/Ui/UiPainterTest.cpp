#include "Ui/UiPainter.h"

#include "Files/Folders.h"
#include "Ui/Image.h"
#include "Ui/Label.h"
#include "Ui/RectMask.h"
#include "UiSupport/UiTest.h"

namespace {

struct WithContent {
    WithContent() { Folders::SetCurrent({"", "", "", Folders::FindContent()}); }
};

struct UiPainterTest : WithContent, UiTest {
    const std::unique_ptr<Surface> surface = Surface::OpenInMemory(1000, 500);
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    UiPainter painter{*device};

    Picture Draw() {
        RunFrame();
        CommandBuffer clear;
        clear.Add(CommandBuffer::Clear{Color()});
        device->Execute(clear);
        painter.Draw(ui);
        return surface->Read();
    }
};

// From the lower left corner.
Color32 At(const Picture& picture, int32_t x, int32_t y) {
    const uint8_t* pixel = &picture.pixels[((picture.height - 1 - y) * picture.width + x) * 4];
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

} // namespace

TEST_F(UiPainterTest, DrawsOnWholePixelsInsideTheMask) {
    SceneObject& window = AddRect(screen, {100, 100}).Object(); // from 450, 200
    window.AddComponent<RectMask>();
    auto& image = AddRect(window, {100, 100}, {50, 0}).Object().AddComponent<Image>();
    image.color({1, 0, 0, 0.5f});
    const Picture picture = Draw();
    const Color32 half = {128, 0, 0}, none;
    EXPECT_EQ(At(picture, 500, 200), half);
    EXPECT_EQ(At(picture, 549, 299), half);
    EXPECT_EQ(At(picture, 499, 250), none);
    EXPECT_EQ(At(picture, 550, 250), none);
    EXPECT_EQ(At(picture, 500, 199), none);
    EXPECT_EQ(At(picture, 500, 300), none);
}

TEST_F(UiPainterTest, DrawsTextWithSharpEdgesInFrontOfPictures) {
    Font font("Fonts/RobotoCondensed");
    SceneObject& button = AddRect(screen, {100, 100}).Object();
    button.AddComponent<Image>().color({0, 0, 1});
    auto& label = AddRect(button, {300, 300}).Object().AddComponent<Label>();
    label.font(&font);
    label.fontSize(200);
    label.alignment({0.5f, 0.5f});
    label.text("I");
    const Picture picture = Draw();
    EXPECT_EQ(ui.Draws().size(), 1u);
    const Color32 white = {255, 255, 255}, blue = {0, 0, 255};
    EXPECT_EQ(At(picture, 500, 250), white);
    EXPECT_EQ(At(picture, 460, 250), blue);
    // Each side of the letter takes two pixels at most that are neither.
    int between = 0;
    for (int x = 450; x < 550; x++) between += At(picture, x, 250) != white && At(picture, x, 250) != blue;
    EXPECT_LE(between, 4);

    button.GetComponent<RectTransform>()->sizeDelta({300, 300});
    EXPECT_EQ(At(Draw(), 460, 250), blue);
    EXPECT_EQ(ui.Draws().size(), 2u) << "a large picture is drawn faster without text";
}

TEST_F(UiPainterTest, LabelsAskForTheRoomThatTheirTextTakes) {
    Font font("Fonts/RobotoCondensed");
    auto& label = AddRect(screen, {100, 50}).Object().AddComponent<Label>();
    label.font(&font);
    label.fontSize(20);
    label.text("Two <link=door>doors</link>");
    const float width = label.GetLayoutSize(Axis::Horizontal).preferred;
    const float height = label.GetLayoutSize(Axis::Vertical).preferred;
    label.text("Two <link=door>doors</link> Two doors");
    EXPECT_GT(label.GetLayoutSize(Axis::Horizontal).preferred, width * 2);
    EXPECT_FLOAT_EQ(label.GetLayoutSize(Axis::Vertical).preferred, height * 2);
    RunFrame();
    EXPECT_EQ(label.LinkAt({450 + width - 5, 270}), "door");
    EXPECT_EQ(label.LinkAt({455, 270}), nullptr);
}
