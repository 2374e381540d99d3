#pragma once
#include "Animation/Animator.h"
#include "Streams/Subject.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Features::Bank::Scripts::UI {

// Shows and hides an item of a list through the "isVisible" and "isForced" parameters of its animator, whose clips
// report their ends with the event "Callback".
class ListItemAnimationService final : public Component {
public:
    enum class Callbacks : int32_t { ShowDone, HideDone };

    Handle<Animator> _animator;

    // Each waits for the other, and returns its running task when it is called again. The task ends when the animation
    // ends, is cancelled or times out, and never fails.
    Async<> Show(int32_t delayMs, bool isForced, CancellationToken token);
    Async<> Hide(int32_t delayMs, bool isForced, CancellationToken token);
    void Callback(int32_t value) const { _callbacks.OnNext(static_cast<Callbacks>(value)); }

private:
    static constexpr double TimeoutSeconds = 3;

    void OnDestroy() override;
    Async<> Begin(bool isVisible, int32_t delayMs, bool isForced, CancellationToken token);
    Async<> Animate(bool isVisible, int32_t delayMs, bool isForced, CancellationToken token);
    Async<> AwaitCallback(bool isVisible, bool isForced, CancellationToken token);

    const Subject<Callbacks> _callbacks;
    std::optional<Async<>> _introTask, _outroTask;
    bool _isDestroyed = false;
};
DESCRIBED(ListItemAnimationService)

} // namespace Features::Bank::Scripts::UI
