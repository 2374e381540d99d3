#include "Bindings/ListView.h"
#include "Bindings/ViewBinder.h"
#include "Screens/Bank/ListItemAnimationService.h"
#include "Types/Describe.h"

namespace Features::Bank::Scripts::UI {

// Shows the items of a list one after the other, as soon as they are bound.
class ListItemIntro final : public Component, public Kvd::Mvvm::IBindableBase {
public:
    int32_t delayMs = 0; // between two items

    Kvd::Mvvm::BindingHandle Bind(const Kvd::Mvvm::BindingSource&, const Kvd::Mvvm::BindingContext&) override {
        auto& animation = Object().RequireComponent<ListItemAnimationService>();
        animation._animator->Rebind();
        const auto* item = Object().GetComponent<Kvd::Mvvm::ListViewItem>();
        const auto showing = std::make_shared<CancellationSource>();
        animation.Show(delayMs * (item ? item->dataIndex() : 0), false, showing->Token()).Detach();
        return {[] {}, Disposable([showing] { showing->Cancel(); })};
    }
};
DESCRIBED(ListItemIntro)
DESCRIBE(ListItemIntro, BASE(Component) FIELDS(delayMs))

} // namespace Features::Bank::Scripts::UI
