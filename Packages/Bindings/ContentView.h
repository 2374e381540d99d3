#pragma once
#include "Bindings/BindingElement.h"
#include "Bindings/HostedView.h"

namespace Kvd::Mvvm {

// Shows one view model by the template that is chosen for it.
class ContentView final : public Component {
public:
    std::unique_ptr<IViewTemplateSelector> templateSelector;
    Handle<SceneObject> host; // in which the view stands; its own object when there is none

    // Without data there is no view.
    void Show(const BindingSource& data, const BindingContext& context);
    void Update() const { _view.Update(); }

private:
    HostedView _view;
};
DESCRIBED(ContentView)

} // namespace Kvd::Mvvm
