#include "Animation/Animator.h"
#include "Bindings/BindingElement.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm::Bindings {

// Holds an animator in its first frame, and starts it after a delay that grows with an index: items appear in turn. Not
// used by the game.
class AnimatorActivityBinding final : public ControlBinding<Animator, int32_t> {
public:
    float _delayMs = 0; // for each step of the index
    bool _useUnscaledTime = false;

    AnimatorActivityBinding() { _hasChildren = true; }

private:
    void OnBind() override {
        _wasFire = false;
        _elapsedTime = 0;
        if (!target->IsActive()) return;
        target->Rebind();
        target->Update(0);
        target->enabled(false);
    }
    void Set(const int32_t& value) override { _delayIndex = value; }
    void OnUpdateChildren() override {
        if (_wasFire) return;
        constexpr float longestStep = 1 / 33.f; // a hitch must not start all items at once
        const Time& time = Application::Get().GetTime();
        _elapsedTime += 1000 * std::clamp(_useUnscaledTime ? time.unscaledDelta : time.delta, 0.f, longestStep);
        _wasFire = _delayMs * _delayIndex <= _elapsedTime;
        if (_wasFire) target->enabled(true);
    }

    int32_t _delayIndex = 0;
    float _elapsedTime = 0; // in milliseconds
    bool _wasFire = false;
};
DESCRIBE(AnimatorActivityBinding, BASE(BindingElement) FIELDS(target, _delayMs, _useUnscaledTime))

} // namespace Kvd::Mvvm::Bindings
