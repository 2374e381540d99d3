#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Files/Folders.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Ui/Image.h"
#include "Ui/Label.h"
#include "Ui/Ui.h"
#include "Ui/UiPainter.h"

// The best of many frames, in milliseconds: whatever else the machine does counts least there.
static double BestFrame(Bench::Yardstick& yardstick, const std::function<void()>& frame) {
    double best = 1e9;
    for (int i = 0; i < 200; i++) {
        if (i % 20 == 0) yardstick.Measure();
        const auto start = std::chrono::steady_clock::now();
        frame();
        best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return best * 1000;
}

// A full screen at 1280 by 720 pixels, drawn by the processor when there is no graphics card.
BENCH(screen, Drawing) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const auto surface = Surface::OpenInMemory(1280, 720);
    const auto device = RenderDevice::Open(*surface);
    Input input;
    input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
    Application application;
    Ui ui;
    UiPainter painter(*device);
    SceneObject& screen = application.ActiveScene().Add("Screen");
    screen.AddComponent<RectTransform>();
    screen.AddComponent<Canvas>();
    Sprite& sprite = application.GetAssets().Get<Sprite>("Sprites/Round8");
    Font& font = application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
    for (int i = 0; i < 500; i++) {
        SceneObject& object = screen.AddChild("Image");
        auto& rect = object.AddComponent<RectTransform>();
        rect.sizeDelta({48, 32});
        rect.anchoredPosition({i % 25 * 51 - 612.0f, i / 25 * 36 - 342.0f});
        auto& image = object.AddComponent<Image>();
        image.sprite(&sprite);
        image.type(ImageType::Sliced);
        image.color({0.1f, 0.2f, 0.3f});
        auto& label = object.AddChild("Text").AddComponent<RectTransform>().Object().AddComponent<Label>();
        label.font(&font);
        label.fontSize(12);
        label.text("Ten signs."); // in a rectangle of 100 units: one line
    }

    const auto frame = [&] {
        application.RunFrame(1.0 / 60);
        painter.Draw(ui);
        surface->Read(); // waits until it is drawn
    };
    frame();
    Bench::BarePicture picture;
    const double best = BestFrame(picture, frame);
    Bench::Count("A frame of 500 images and 5,000 characters", picture.Judge(best), 1.6);
    const int64_t allocations = Bench::Allocations();
    application.RunFrame(1.0 / 60);
    painter.Draw(ui);
    Bench::Count(
        "Times that an unchanged frame takes memory: to sort the canvases", Bench::Allocations() - allocations, 1);
}
