/*
 * Swaps the materials of several graphics for substitutes with adjustable saturation. OnBind notes
 * each graphic's own material, prepares a substitute for it and passes the values of the
 * saturation stream to Show. The end of the binding calls Show(1), which gives the own materials
 * back.
 */
#include "Shell/Widgets/GrayscaleView.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"
#include "UiExt/UIMaterialSaturation.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(IGrayscalableViewModel)
DESCRIBE(GrayscaleView, BASE(Component) FIELDS(images))

void GrayscaleView::OnBind(
    std::shared_ptr<IGrayscalableViewModel> viewModel, const Mvvm::BindingContext&, CompositeDisposable& container) {
    _ownMaterials.Clear();
    for (const Handle<Graphic>& graphic : images) {
        if (_ownMaterials.Contains(graphic)) {
            LOG(Warn, "Graphic element {0} was mentioned in grayscaling list multiple times. Ignoring repeat mentions.",
                ToText(*graphic));
            continue;
        }
        _ownMaterials.Add(graphic, graphic->material());
        // Graphics with the same own material share one substitute, which is kept for later
        // bindings.
        if (auto& substitute = _substitutes[graphic->material().Get()]; !substitute)
            substitute = UiExt::MakeSaturationMaterial(*graphic);
    }
    if (!viewModel) return;
    viewModel->saturation().DistinctUntilChanged().Subscribe([this](float saturation) {
        Show(saturation);
    }).AddTo(container);
    // This must run before the next OnBind, or that call could note the substitutes as the own
    // materials.
    Disposable([self = Handle(this)] {
        if (self) self->Show(1);
    }).AddTo(container);
}

void GrayscaleView::Show(float saturation) const {
    for (const auto& [graphic, own] : _ownMaterials) {
        Material* const substitute = saturation < 1 ? _substitutes.at(own.Get()).get() : nullptr;
        if (substitute) substitute->values.Set(UiExt::SaturationProperty, saturation);
        if (graphic) graphic->material(substitute ? Handle(substitute) : own);
    }
}

} // namespace Kvd::Ibo::UI::Meta
