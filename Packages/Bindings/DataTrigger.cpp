#include "Bindings/BindingElement.h"
#include "Scene/Event.h"

namespace Kvd::Mvvm::Bindings {

// Calls what the view says whenever a value becomes another one while the view is bound.
class DataTriggerEngineEvent final : public BindingElement {
public:
    Event<> onTrigger;

private:
    // A trigger that calls nothing is a mistake.
    const SceneObject* Target() const override {
        return onTrigger.calls.IsEmpty() ? nullptr : onTrigger.calls[0].target.Get();
    }
    void OnUnbind() override { _last.reset(); }
    void SetValue(const Any& value) override {
        const std::optional<Any> before = std::exchange(_last, value);
        if (before && *before != value) onTrigger.OnNext();
    }

    std::optional<Any> _last;
};
DESCRIBE(DataTriggerEngineEvent, BASE(BindingElement) FIELDS(onTrigger))

} // namespace Kvd::Mvvm::Bindings
