#include "Types/Describe.h"
#include "Ui/EventSystem.h"
#include "Ui/ScrollRect.h"
#include "Ui/Selectable.h"

#include <algorithm>

namespace Gameplay {

// Scrolls the list on its object to the selected control when it starts. Not used by the game.
struct ScrollRectAutoScroll final : Component {
    void Start() override {
        ScrollRect& list = Object().RequireComponent<ScrollRect>();
        const auto controls = list.content->Object().GetComponentsInChildren<Selectable>(false);
        const SceneObject* selected = EventSystem::Current() ? EventSystem::Current()->selected() : nullptr;
        const auto found = std::ranges::find(controls, selected, [](Selectable* each) { return &each->Object(); });
        if (found == controls.end() || controls.size() < 2) return;
        list.normalizedPosition({0, 1 - float(found - controls.begin()) / float(controls.size() - 1)});
    }
};
DESCRIBED(ScrollRectAutoScroll)
DESCRIBE(ScrollRectAutoScroll, BASE(Component))

} // namespace Gameplay
