#include "Input/Input.h"
#include "Types/Describe.h"
#include "Ui/EventSystem.h"

namespace Kvd::UiExt {

// Sets how far a finger must move before it drags, by the density of the screen.
class DragTresholdSetter final : public Component {
public:
    float dragThresholdInInches = 0.1f;
    int32_t fallbackDragThresholdInPixels = 5; // for an unknown density

private:
    void Start() override {
        const float dpi = Input::Get().screen.density;
        if (EventSystem* const events = EventSystem::Current())
            events->dragThreshold =
                dpi > 0 ? std::ceil(dpi * dragThresholdInInches) : static_cast<float>(fallbackDragThresholdInPixels);
    }
};
DESCRIBE(DragTresholdSetter, BASE(Component) FIELDS(dragThresholdInInches, fallbackDragThresholdInPixels))

} // namespace Kvd::UiExt
