#pragma once
#include "Bindings/BindingElement.h"
#include "Bindings/HostedView.h"

namespace Kvd::Mvvm {

// Shows one view model by the template that is chosen for it.
class ContentView final : public Component {
public:
    std::unique_ptr<IViewTemplateSelector> templateSelector; // a LoadingAssetsTemplateSelector when there is none
    Handle<SceneObject> host; // in which the view stands; its own object when there is none

    // Shows the data in a view; without data there is no view. While the component is not active, the view waits. The
    // context must stay until then.
    void Show(const BindingSource& data, const BindingContext& context);
    // The view model that it was last given.
    const BindingSource& data() const { return _shown; }
    void Update() const { _view.Update(); }

private:
    void OnEnable() override;
    void MakeView();

    BindingSource _shown;
    BindingSource _data; // that waits for its view
    const BindingContext* _context = nullptr;
    HostedView _view;
};
DESCRIBED(ContentView)

} // namespace Kvd::Mvvm
