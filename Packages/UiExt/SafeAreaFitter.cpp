#include "UiExt/SafeAreaFitter.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(SafeAreaFitter, BASE(Component))

void SafeAreaFitter::OnEnable() {
    _frames = Application::Get().Frames(Phase::LateUpdate).Subscribe([this] { UpdateRect(); });
}

void SafeAreaFitter::UpdateRect() {
    const Screen& screen = Input::Get().screen;
    const Rect& safe = screen.safeArea;
    if (screen.width <= 0 || screen.height <= 0 || safe.width <= 0 || safe.height <= 0) return;
    const auto toAnchor = [&](float x, float y) {
        return Vector2{std::clamp(x / screen.width, 0.f, 1.f), std::clamp(y / screen.height, 0.f, 1.f)};
    };
    RectTransform& rect = *Object().GetComponent<RectTransform>();
    rect.anchorMin(toAnchor(safe.x, safe.y));
    rect.anchorMax(toAnchor(safe.x + safe.width, safe.y + safe.height));
}

} // namespace Kvd::UiExt
