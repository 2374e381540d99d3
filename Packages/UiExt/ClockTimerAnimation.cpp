#include "Animation/Animator.h"
#include "Scene/Application.h"
#include "Streams/Interval.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

// Sets a trigger of a clock icon's animator every second. Not used by the game.
class ClockTimerAnimation final : public Component {
public:
    Handle<Animator> timerAnimator;
    String tickTriggerName = "onTick";

private:
    void Awake() override {
        _ticks = Interval(Application::Get().UnscaledFrames(), 1).StartWith(-1).Subscribe([this] {
            if (timerAnimator && timerAnimator->IsActive() && timerAnimator->IsInitialized())
                timerAnimator->Set(tickTriggerName, true);
        });
    }
    void OnDestroy() override { _ticks.Dispose(); }

    Disposable _ticks;
};
DESCRIBE(ClockTimerAnimation, BASE(Component) FIELDS(timerAnimator, tickTriggerName))

} // namespace Kvd::UiExt
