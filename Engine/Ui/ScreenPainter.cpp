#include "Ui/ScreenPainter.h"

#include "Input/Input.h"
#include "Render/DrawScene.h"
#include "Render/FinishPass.h"
#include "Render/ForwardRenderer.h"
#include "Render/Rehearsal.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"
#include "Tasks/Workers.h"
#include "Ui/Ui.h"

namespace Engine {

namespace {

// Keeping pictures costs a little time in a frame where everything moves, as in a fight. So it takes this many calm
// frames in a row to begin, and this many others to stop. The memory is freed later.
constexpr int32_t CalmFramesToBegin = 10, BusyFramesToStop = 5, BusyFramesToFree = 120;

// Every dialog veils more than half of what is behind it.
constexpr float ClearnessOfVeils = 0.5f;

Areas WholeScreen() {
    const Screen& screen = Input::Get().screen;
    return Areas({0, 0, float(screen.width), float(screen.height)});
}

bool IsSmall(const Areas& changed) { return changed.Size() < WholeScreen().Size() / 2; }

} // namespace

ScreenPainter::Pictures::Pictures()
    : scene("Kept scene", std::max(Input::Get().screen.width, 1), std::max(Input::Get().screen.height, 1)),
      sceneDepth("Kept depth", scene.width, scene.height, TextureFormat::Depth),
      frame("Kept frame", scene.width, scene.height), qualityLevel(QualityLevels::Level().value()) {
    frame.isSmooth = false; // it is shown pixel by pixel
}

bool ScreenPainter::Pictures::AreCurrent() const {
    const Screen& screen = Input::Get().screen;
    return scene.width == screen.width && scene.height == screen.height &&
           qualityLevel == QualityLevels::Level().value();
}

ScreenPainter::ScreenPainter(RenderDevice& device)
    : _device(device), _canvases(device), _copying(Application::Get().GetAssets().Get<Shader>("Shaders/Finish")) {
    // The driver compiles the shader now, and not when a screen comes to rest.
    Texture warmUp("Warm-up", 3, 3);
    warmUp.isSmooth = false;
    Show(_device, warmUp);
    if (!RenderDevice::HasColdCache()) return;
    // On a first start, most of the first frames would wait for their shaders.
    Rehearsal rehearsal;
    Show(rehearsal, warmUp);
    _canvases.Rehearse(rehearsal);
    const Async<> drawing = rehearsal.Draw();
    Workers::Finish();
}

bool ScreenPainter::Draw(const Ui& ui) {
    // While a veil comes or goes, what is behind it moves on. A page without any gap hides that.
    const bool isSteady = std::exchange(_clearness, ui.Clearness()) == ui.Clearness();
    const bool isVeiled = ui.Clearness() == 0 || (isSteady && ui.Clearness() < ClearnessOfVeils);
    if (_calmFrames < CalmFramesToBegin) {
        DrawAll(ui, isVeiled);
        return true;
    }
    Areas changed = DrawScene(isVeiled);
    const Screen& screen = Input::Get().screen;
    const auto different =
        _pictures->canvases.Compare(_canvases.Commands(ui), {float(screen.width), float(screen.height)});
    if (different) {
        DrawBackdrop(ui, changed);
        changed.Add(*different);
    } else {
        _pictures->LoseBackdrop();
        changed.Add(WholeScreen());
    }
    Texture& below = _pictures->backdropDraws > 0 ? *_pictures->backdrop : _pictures->scene;
    Compose(ui, changed, below, _pictures->frame, _pictures->backdropDraws);
    if (changed.IsEmpty()) return false;
    Show(_device, _pictures->frame);
    return true;
}

void ScreenPainter::Forget() {
    _pictures = nullptr;
    ForwardRenderer::Standard().Forget();
}

// The software renderer's own way to copy to a window is compiled anew in each run, which takes longer than a frame.
void ScreenPainter::Show(RenderDevice& device, Texture& frame) {
    CommandBuffer commands;
    commands.Add(CommandBuffer::SetTarget{});
    commands.Add(CommandBuffer::DrawMesh{.mesh = &ScreenTriangle(),
        .material = &_copying,
        .pass = std::max(_copying.shader->FindPass("Copy"), 0),
        .values = {{"picture", Handle(&frame)}}});
    device.Execute(commands);
}

void ScreenPainter::DrawAll(const Ui& ui, bool isVeiled) {
    const CameraChoice seen = ui.Clearness() > 0 ? CameraChoice::All : CameraChoice::OnTextures;
    const bool isCalm = IsSmall(DrawCameras(_device, seen)) || isVeiled;
    _canvases.Draw(ui);
    _calmFrames = isCalm ? _calmFrames + 1 : 0;
    _areKept = false;
    if (++_busyFrames >= BusyFramesToFree) _pictures = nullptr;
}

Areas ScreenPainter::DrawScene(bool isVeiled) {
    if (!_pictures || !_pictures->AreCurrent()) {
        _pictures = std::make_unique<Pictures>();
        _areKept = false;
    }
    const bool isFirst = !std::exchange(_areKept, true), rests = isVeiled && !isFirst;
    _device.screen = &_pictures->scene;
    _device.screenDepth = &_pictures->sceneDepth;
    Areas changed = DrawCameras(_device, rests ? CameraChoice::OnTextures : CameraChoice::All);
    _device.screen = _device.screenDepth = {};
    if (rests) changed = {};
    // Behind a veil only the first picture is drawn, however much has moved before it.
    _busyFrames = IsSmall(changed) || isVeiled ? 0 : _busyFrames + 1;
    if (_busyFrames >= BusyFramesToStop) _calmFrames = 0;
    return isFirst ? WholeScreen() : changed;
}

void ScreenPainter::DrawBackdrop(const Ui& ui, const Areas& changedScene) {
    constexpr int32_t framesToBegin = 10, framesToForget = 5;
    Pictures& pictures = *_pictures;
    const std::vector<DrawHistory::Change>& changes = pictures.canvases.Changes();
    const auto moving = std::ranges::find_if(
        changes, [](const auto& change) { return change.areas.Size() > WholeScreen().Size() / 16; });
    // Rays don't move in each frame, but a hero above them may.
    if (moving != changes.end() &&
        (moving->draw <= pictures.lowestMoving || ++pictures.framesOfHigher >= framesToForget)) {
        pictures.movingFrames =
            std::exchange(pictures.lowestMoving, moving->draw) == moving->draw ? pictures.movingFrames + 1 : 0;
        pictures.framesOfHigher = 0;
    }
    Areas changed = changedScene;
    if (pictures.movingFrames >= framesToBegin && pictures.lowestMoving > pictures.backdropDraws) {
        if (!pictures.backdrop)
            pictures.backdrop = std::make_unique<Texture>("Backdrop", pictures.scene.width, pictures.scene.height);
        pictures.backdropDraws = pictures.lowestMoving;
        changed = WholeScreen();
    } else if (pictures.lowestMoving < pictures.backdropDraws ||
               pictures.canvases.NumberedAlike() < pictures.backdropDraws) {
        pictures.LoseBackdrop();
    }
    if (pictures.backdropDraws == 0) return;
    for (const auto& [draw, areas] : changes)
        if (draw < pictures.backdropDraws) changed.Add(areas);
    Compose(ui, changed, pictures.scene, *pictures.backdrop, 0, pictures.backdropDraws);
}

void ScreenPainter::Compose(
    const Ui& ui, const Areas& areas, Texture& below, Texture& to, size_t firstDraw, size_t lastDraw) {
    _device.screen = &to;
    _device.screenDepth = &_pictures->sceneDepth; // drivers compile other programs for a target without any
    const bool isSeen = firstDraw > 0 || ui.Clearness() > 0;
    for (const Rect& area : areas) {
        CommandBuffer commands;
        commands.Add(CommandBuffer::SetTarget{});
        if (isSeen) commands.Add(CommandBuffer::Copy{&below, area});
        _device.Execute(commands);
        _canvases.Draw(ui, area, firstDraw, lastDraw);
    }
    _device.screen = _device.screenDepth = {};
}

} // namespace Engine
