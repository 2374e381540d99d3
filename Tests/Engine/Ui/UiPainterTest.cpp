#include "Ui/UiPainter.h"

#include "Files/Folders.h"
#include "Ui/Image.h"
#include "Ui/RectMask.h"
#include "UiTest.h"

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
