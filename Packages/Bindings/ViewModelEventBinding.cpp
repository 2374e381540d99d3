#include "Bindings/BindingElement.h"
#include "Mvvm/ViewModelEvent.h"
#include "Scene/Event.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm::Bindings {

// Forwards a ViewModelEvent to the calls of _onEvent.
class ViewModelEventBinding final : public ControlBinding<SceneObject, BindingSource> {
public:
    Event<> _onEvent;

private:
    void Set(const BindingSource& value) override {
        const auto event = value.As<ViewModelEvent>();
        if (std::exchange(_value, event) == event) return;
        _subscription = event ? event->SubscribeEvent([this] { _onEvent.OnNext(); }) : Disposable();
    }
    void OnUnbind() override { Set({}); }

    std::shared_ptr<ViewModelEvent> _value;
    Disposable _subscription;
};
DESCRIBE(ViewModelEventBinding, BASE(BindingElement) FIELDS(target, _onEvent))

} // namespace Kvd::Mvvm::Bindings
