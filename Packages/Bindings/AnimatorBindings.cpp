#include "Bindings/AnimatorBindings.h"

#include "Animation/Animator.h"
#include "Bindings/BindingElement.h"
#include "Mvvm/ViewModelEvent.h"
#include "Scene/Application.h"

namespace Kvd::Mvvm {

DESCRIBE(AnimatorCallback, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))
DESCRIBE(AnimatorCallbackBoolean, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))
DESCRIBE(AnimatorCallbackInt, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))
DESCRIBE(AnimatorCallbackString, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))

// On a state of an animator: raises the event of the AnimatorCallback beside the animator when the state is entered.
// Not used by the game.
class AnimatorCallbackOnStateEnter final : public StateBehaviour {
public:
    bool waitForTransitionComplete = true; // then it is raised as soon as the state is the only one

private:
    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override {
        _isWaiting = waitForTransitionComplete;
        if (!_isWaiting) Raise(animator);
    }
    void StateUpdated(Animator& animator, const AnimatorStateInfo&, int32_t layer) override {
        if (!_isWaiting || animator.NextState(layer)) return;
        _isWaiting = false;
        Raise(animator);
    }
    static void Raise(const Animator& animator) {
        if (auto* callback = animator.Object().GetComponent<AnimatorCallback>()) callback->Callback();
    }

    bool _isWaiting = false;
};
DESCRIBED(AnimatorCallbackOnStateEnter)
DESCRIBE(AnimatorCallbackOnStateEnter, BASE(StateBehaviour) FIELDS(waitForTransitionComplete))

namespace Bindings {

static void Write(Animator& animator, const String& parameter, double value) { animator.Set(parameter, value); }
// An enumeration has a parameter for each of its values, "state=Idle" and "state=Run", of which one is true.
static void Write(Animator& animator, const String& parameter, const Any& choice) {
    const int64_t chosen = choice.GetType().ReadInteger(choice.Data());
    for (const EnumValue& each : choice.GetType().values)
        animator.Set(parameter + "=" + each.name, each.value == chosen);
}

// Sets it in every frame, as an animator forgets its parameters when its object is switched off.
template<class TValue> struct AnimatorParameterBinding : ControlBinding<Animator, TValue> {
    String parameterName;

    bool CanUpdateTarget() const override { return this->target->IsActive() && this->target->IsInitialized(); }
    void Set(const TValue& value) override {
        Write(*this->target, parameterName, value);
        this->RequestUpdateTargetFromSource();
    }
};

struct AnimatorBoolParameterBinding final : AnimatorParameterBinding<bool> {};
DESCRIBE(AnimatorBoolParameterBinding, BASE(BindingElement) FIELDS(target, parameterName))
struct AnimatorIntParameterBinding final : AnimatorParameterBinding<int32_t> {};
DESCRIBE(AnimatorIntParameterBinding, BASE(BindingElement) FIELDS(target, parameterName))
struct AnimatorFloatParameterBinding final : AnimatorParameterBinding<float> {};
DESCRIBE(AnimatorFloatParameterBinding, BASE(BindingElement) FIELDS(target, parameterName))
struct AnimatorEnumParameterBinding final : AnimatorParameterBinding<Any> {};
DESCRIBE(AnimatorEnumParameterBinding, BASE(BindingElement) FIELDS(target, parameterName))

// Sets a trigger when the value becomes true, and takes it back when it becomes false.
struct AnimatorTriggerBinding final : ControlBinding<Animator, bool> {
    String trigger;

    void Set(const bool& value) override { target->Set(trigger, value); }
};
DESCRIBE(AnimatorTriggerBinding, BASE(BindingElement) FIELDS(target, trigger))

// Sets a trigger each time a ViewModelEvent is invoked. An event is lost while the animator is inactive. Not used by
// the game.
class AnimatorEventTriggerBinding final : public ControlBinding<Animator, BindingSource> {
public:
    String trigger;

private:
    void Set(const BindingSource& value) override {
        const auto event = value.As<ViewModelEvent>();
        const auto raise = [this] {
            if (target && target->IsActive()) target->Set(trigger, true);
        };
        _subscription = event ? event->SubscribeEvent(raise) : Disposable();
    }
    void OnUnbind() override { _subscription.Dispose(); }

    Disposable _subscription;
};
DESCRIBE(AnimatorEventTriggerBinding, BASE(BindingElement) FIELDS(target, trigger))

// Starts an animator over whenever the view gets a view model. It goes before the animator's other bindings.
class AnimatorRestartBinding final : public ControlBinding<Animator, Any> {
    void OnBind() override {
        if (target->IsActive()) target->Rebind();
    }
    void Set(const Any&) override {}
};
DESCRIBE(AnimatorRestartBinding, BASE(BindingElement) FIELDS(target))

// Holds back the animator of a list's item by its index, so that the items come one after another. Not used by the
// game.
class DelayedListItemAnimatorBinding final : public ControlBinding<Animator, int32_t> {
public:
    float delayMs = 0; // for each item before it

    DelayedListItemAnimatorBinding() { _hasChildren = true; }

private:
    static double Now() { return Application::Get().GetTime().unscaled; }

    void Set(const int32_t& index) override {
        if (_start) return; // items before it have come or gone
        if (target->IsActive()) target->Rebind();
        target->enabled(false);
        _start = Now() + double(delayMs) * index / 1000;
    }
    void OnUpdateChildren() override {
        if (!_start || Now() < *_start) return;
        _start = std::numeric_limits<double>::infinity();
        target->enabled(true);
    }
    void OnUnbind() override { _start.reset(); }

    std::optional<double> _start; // infinite once it has started
};
DESCRIBE(DelayedListItemAnimatorBinding, BASE(BindingElement) FIELDS(target, delayMs))

} // namespace Bindings
} // namespace Kvd::Mvvm
