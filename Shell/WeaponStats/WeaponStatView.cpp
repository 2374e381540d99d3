/*
 * Binds one weapon stat to the comparison row. Bind returns a handle whose update function checks
 * the model's version and, if it has changed, lets Refresh read the properties by name and call
 * Show. Bind runs that update once itself, so the row need not wait for the next one.
 */
#include "Bindings/ViewBinder.h"
#include "Mvvm/BindingPath.h"
#include "Mvvm/Conversion.h"
#include "Shell/WeaponStats/StatComparisonView.h"
#include "Shell/WeaponStats/WeaponStatViewModel.h"
#include "Types/Describe.h"

namespace Gameplay::HUD {

// Shows a WeaponStatViewModel.
struct WeaponStatView final : StatComparisonView, Kvd::Mvvm::IBindableBase {
    Kvd::Mvvm::BindingHandle Bind(
        const Kvd::Mvvm::BindingSource& viewModel, const Kvd::Mvvm::BindingContext& context) override {
        if (!viewModel) return {};
        // The lambda can outlive the view, so it holds a handle and checks it. It is mutable
        // because the tracker remembers the last version seen.
        const auto update = [self = Handle(this), viewModel, localization = context.Get<ILocalization>(),
                                seen = Kvd::Mvvm::VersionTracker(viewModel.As<Kvd::Mvvm::IVersioned>())]() mutable {
            if (self && seen.Update()) self->Refresh(viewModel, *localization);
        };
        Kvd::Mvvm::BindingHandle handle(update, {});
        handle.Update();
        return handle;
    }

private:
    // By path, so that the preview's stand-ins can answer too.
    template<class T> static T Read(const Kvd::Mvvm::BindingSource& viewModel, const String& path) {
        Any value;
        // The path is looked up on WeaponStatViewModel but read from whatever source was bound.
        Kvd::Mvvm::BindingPath::Find(TypeOf<WeaponStatViewModel>(), path).Read(viewModel, value);
        return Kvd::Mvvm::Convert<T>(value);
    }

    void Refresh(const Kvd::Mvvm::BindingSource& stat, const ILocalization& localization) {
        const auto record = Read<Ref<VisualStatRef>>(stat, "statRef");
        Show({Read<double>(stat, "currentValue"), Read<double>(stat, "newValue"), Read<double>(stat, "minValue"),
            Read<double>(stat, "maxValue"), localization.GetStringSafe(record->lidFormat), record->digitsCount,
            record->inversed});
    }
};
DESCRIBED(WeaponStatView)
DESCRIBE(WeaponStatView, BASE(StatComparisonView))

} // namespace Gameplay::HUD
