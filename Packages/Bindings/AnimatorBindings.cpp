#include "Bindings/AnimatorBindings.h"

#include "Animation/Animator.h"
#include "Bindings/BindingElement.h"

namespace Kvd::Mvvm {

DESCRIBE(AnimatorCallback, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))
DESCRIBE(AnimatorCallbackBoolean, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))
DESCRIBE(AnimatorCallbackInt, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))
DESCRIBE(AnimatorCallbackString, BASE(Component) FIELDS(onEvent) ACTIONS(Callback))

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

} // namespace Bindings
} // namespace Kvd::Mvvm
