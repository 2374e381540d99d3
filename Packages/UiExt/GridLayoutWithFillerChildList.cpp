#include "Bindings/ListView.h"
#include "Scene/Instantiate.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

// Pads the last row of the grid of its object's ListView with empty cells. Not used by the game.
class GridLayoutWithFillerChildList final : public Component, public ILateUpdate {
public:
    Handle<RectTransform> _template; // without one, fillers are empty rectangles

private:
    void LateUpdate() override {
        const auto& list = Object().RequireComponent<Mvvm::ListView>();
        RectTransform& content = list.content ? *list.content : Object().RequireComponent<RectTransform>();
        const int32_t count = list.itemsSource() ? list.itemsSource()->Count() : 0;
        const auto rectOf = [&](int32_t index) { return list.layout->GetItemRect(index, content.Size()); };
        size_t shown = 0;
        for (int32_t cell = count; count > 0 && rectOf(cell).x > rectOf(cell - 1).x; cell++) {
            if (shown == _fillers.size()) AddFiller(content.Object());
            RectTransform& filler = *_fillers[shown++];
            const Rect rect = rectOf(cell);
            filler.Object().activeSelf(true);
            filler.SetInsetAndSizeFromParentEdge(RectEdge::Left, rect.x, rect.width);
            filler.SetInsetAndSizeFromParentEdge(RectEdge::Top, rect.y, rect.height);
        }
        for (; shown < _fillers.size(); shown++) _fillers[shown]->Object().activeSelf(false);
    }

    void AddFiller(SceneObject& parent) {
        _fillers.emplace_back(
            _template ? Instantiate(_template->Object(), &parent).GetComponent<RectTransform>()
                      : &parent.AddChild(Format("filler{0}", _fillers.size())).AddComponent<RectTransform>());
    }

    std::vector<Handle<RectTransform>> _fillers;
};
DESCRIBE(GridLayoutWithFillerChildList, BASE(Component) FIELDS(_template))

} // namespace Kvd::UiExt
