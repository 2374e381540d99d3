#include "Types/Describe.h"
#include "Ui/CanvasGroup.h"
#include "UiExt/RectTransformExtensions.h"

namespace Kvd::UiExt {

// Fades in the marks at each end of a scroll view as far as content is hidden there. The first end is left or top.
class ScrollEdgesAlphaControlV2 final : public Component, public ILateUpdate {
public:
    Handle<ScrollRect> _scrollRect;
    float _maxOffset = 30, _deadZone = 5; // the fade's length and its start, in hidden units
    List<Handle<Graphic>> _firstPointImages, _secondPointImages;
    List<Handle<CanvasGroup>> _firstPointCanvas, _secondPointCanvas;
    bool _controlBlocksRaycasts = false; // invisible groups let the pointer through

private:
    void LateUpdate() override {
        if (!_scrollRect || !_scrollRect->content) return;
        const auto [top, right, bottom, left] = EngineUI::GetOverflow(*_scrollRect);
        const bool isRow = _scrollRect->horizontal, isColumn = _scrollRect->vertical;
        Show(isRow ? left : isColumn ? top : 0, _firstPointImages, _firstPointCanvas);
        Show(isRow ? right : isColumn ? bottom : 0, _secondPointImages, _secondPointCanvas);
    }

    void Show(float hidden, const List<Handle<Graphic>>& images, const List<Handle<CanvasGroup>>& groups) {
        const float factor = std::clamp((hidden - _deadZone) / _maxOffset, 0.f, 1.f);
        const auto fade = [&](const Component& mark, float alpha) {
            return _initialAlphaMap.try_emplace(&mark, alpha).first->second * factor;
        };
        for (const Handle<Graphic>& image : images) {
            if (!image) continue;
            Color color = image->color();
            color.a = fade(*image, color.a);
            image->color(color);
        }
        for (const Handle<CanvasGroup>& group : groups) {
            if (!group) continue;
            group->alpha(fade(*group, group->alpha()));
            if (_controlBlocksRaycasts) group->blocksPointer = factor > 0;
        }
    }

    std::map<const Component*, float> _initialAlphaMap;
};
DESCRIBE(
    ScrollEdgesAlphaControlV2, BASE(Component) FIELDS(_scrollRect, _maxOffset, _deadZone, _firstPointImages,
                                   _secondPointImages, _firstPointCanvas, _secondPointCanvas, _controlBlocksRaycasts))

} // namespace Kvd::UiExt
