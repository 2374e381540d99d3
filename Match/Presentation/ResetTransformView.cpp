#include "Core/Views/SmallViews.h"
#include "Types/Describe.h"
#include "Ui/RectTransform.h"

namespace Kvd::Gameplay::View {

// Puts its object at the origin of its parent, unscaled; a rectangle fills its anchors. Not used by the game.
struct ResetTransformView final : Game::View::View {
    void Activate() override {
        Object().transform.localPosition({});
        Object().transform.localScale({1, 1, 1});
        if (auto* rect = Object().GetComponent<RectTransform>()) {
            rect->anchoredPosition({});
            rect->sizeDelta({});
        }
    }
};
DESCRIBED(ResetTransformView)
DESCRIBE(ResetTransformView, BASE(Component))

} // namespace Kvd::Gameplay::View
