#include "App/DrawnScreen.h"

#include "Scene/Application.h"
#include "Scene/FrameCosts.h"
#include "Ui/ScreenPainter.h"

namespace {

class DrawnScreen {
public:
    DrawnScreen(const Ui& ui, std::function<String()> getWindows) : _ui(ui), _getWindows(std::move(getWindows)) {}

private:
    // Without a cache of earlier runs, as on the player's first day, unless that variable says otherwise.
    static std::unique_ptr<Surface> OpenSurface() {
        setenv("MESA_SHADER_CACHE_DISABLE", "true", false);
        return Surface::OpenInMemory(1280, 720);
    }
    void Draw() {
        _painter.Draw(_ui);
        const String windows = _getWindows();
        if (std::exchange(_windows, windows) != windows) fprintf(stderr, "Screen: %s\n", windows.CString());
    }

    const Ui& _ui;
    const std::function<String()> _getWindows;
    const std::unique_ptr<Surface> _surface = OpenSurface();
    const std::unique_ptr<RenderDevice> _device = RenderDevice::Open(*_surface);
    ScreenPainter _painter{*_device};
    String _windows = "";
    const Disposable _drawing = Application::Get().Frames(Phase::Draw).Subscribe([this] { Draw(); });
};

} // namespace

Disposable DrawToFindLateFrames(const Ui& ui, std::function<String()> getWindows) {
    const char* const limit = std::getenv("ROOMFALL_LATE_FRAMES");
    if (!limit) return {};
    FrameCosts::PrintAbove(std::atof(limit));
    return Disposable([screen = std::make_shared<DrawnScreen>(ui, std::move(getWindows))] {});
}
