#include "Hud/Weapons/CrosshairsView.h"

namespace Gameplay::HUD {

DESCRIBE(CrosshairView, BASE(Component) FIELDS(Top, Left, Right, Bottom))
DESCRIBE(CrosshairsView,
    BASE(Component) FIELDS(crosshairViews, HitIndicator, KilledIndicator, baseColor, aimColor, hitColor, killColor))

void CrosshairView::HandleSpreadChanged(float offset) {
    if (Top) Top->GetRect().anchoredPosition({0, offset});
    if (Bottom) Bottom->GetRect().anchoredPosition({0, -offset});
    if (Left) Left->GetRect().anchoredPosition({-offset, 0});
    if (Right) Right->GetRect().anchoredPosition({offset, 0});
}

void CrosshairView::SetColor(const Color& color) {
    for (const auto& part : Object().Children()) part->GetComponent<Image>()->color(color);
}

void CrosshairsView::SetCurrentCrosshairView(CrosshairType type) {
    const auto index = static_cast<int32_t>(type);
    _current = index >= 0 && index < crosshairViews.Count() ? crosshairViews[index] : nullptr;
    for (const Handle<CrosshairView>& view : crosshairViews) SetActive(*view, view == _current);
}

void CrosshairsView::HandleSpreadChanged(float offset) {
    if (_current) _current->HandleSpreadChanged(offset);
}

void CrosshairsView::SetVisibility(bool isVisible) {
    Object().RequireComponent<CanvasGroup>().alpha(isVisible ? 1 : 0);
}

void CrosshairsView::HandleHit(bool isKill) {
    if (isKill) HitIndicator->Stop();
    (isKill ? KilledIndicator : HitIndicator)->Play();
}

void CrosshairsView::ResetCrosshairKillHit() {
    HitIndicator->Stop();
    KilledIndicator->Stop();
}

void CrosshairsView::LateUpdate() {
    if (!_current) return;
    const Color& resting = _hasTarget ? aimColor : baseColor;
    _current->SetColor(KilledIndicator->IsPlaying() ? killColor : HitIndicator->IsPlaying() ? hitColor : resting);
}

} // namespace Gameplay::HUD
