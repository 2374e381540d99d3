#include "Ui/Ui.h"

#include "Input/Input.h"
#include "Scene/Application.h"

namespace Engine {

namespace {

Ui* current = nullptr;

} // namespace

Ui::Ui() {
    if (current) throw InvalidOperationException("There is a user interface already.");
    current = this;
    Application& application = Application::Get();
    application.Frames(Phase::Input).Subscribe([this] { TakeInput(); }).AddTo(_phases);
    application.Frames(Phase::Layout).Subscribe([this] { layout.Run(); }).AddTo(_phases);
    application.Frames(Phase::Canvases).Subscribe([this] { Update(); }).AddTo(_phases);
}

Ui::~Ui() { current = nullptr; }

Ui* Ui::Current() { return current; }

void Ui::TakeInput() {
    for (size_t i = 0; i < _canvases.size(); i++) _canvases[i]->FitScreen();
    events.Process(*this, Input::Get());
}

void Ui::Update() {
    layout.Run(); // what subscribers have changed since the first
    _sorted.clear();
    for (Canvas* canvas : _canvases)
        if (!canvas->GetCanvas()) {
            canvas->Enter({});
            canvas->Update(_sorted);
        }
    std::stable_sort(_sorted.begin(), _sorted.end(),
        [](const Canvas* a, const Canvas* b) { return a->sortingOrder < b->sortingOrder; });
    _draws.clear();
    _clearness = 1;
    for (const Canvas* canvas : _sorted) {
        canvas->AddDraws(_draws);
        _clearness *= canvas->GetClearness();
    }
    const auto hiding = std::find_if(_draws.rbegin(), _draws.rend(), [](const auto& draw) { return draw.hidesOthers; });
    if (hiding != _draws.rend()) _draws.erase(_draws.begin(), std::prev(hiding.base()));
}

void Ui::Forget(Canvas& canvas) {
    std::erase(_canvases, &canvas);
    std::erase(_sorted, &canvas);
}

Graphic* Ui::HitTest(Vector2 point) const {
    for (auto canvas = _sorted.rbegin(); canvas != _sorted.rend(); canvas++)
        if (Graphic* hit = (*canvas)->HitTest(point)) return hit;
    return nullptr;
}

} // namespace Engine
