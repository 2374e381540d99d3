#pragma once
#include "RxMvvm/View.h"
#include "Streams/Observable.h"
#include "Ui/Graphic.h"

namespace Kvd::Ibo::UI::Meta {

// Not used by the game.
struct IGrayscalableViewModel {
    virtual ~IGrayscalableViewModel() = default;
    // Saturation of the picture: 0 is grey, 1 and above its own colours.
    virtual Observable<float> saturation() const = 0;
};
DESCRIBED(IGrayscalableViewModel)

// Drains the colours of several graphics as its view model says. Not used by the game.
class GrayscaleView final : public Jub::RxMvvm::View<IGrayscalableViewModel> {
public:
    List<Handle<Graphic>> images;

private:
    void OnBind(std::shared_ptr<IGrayscalableViewModel> viewModel, const Mvvm::BindingContext& context,
        CompositeDisposable& container) override;
    void Show(float saturation) const;

    Map<Handle<Graphic>, Handle<Material>> _ownMaterials;
    std::map<const Material*, std::unique_ptr<Material>> _substitutes; // by the own material
};
DESCRIBED(GrayscaleView)

} // namespace Kvd::Ibo::UI::Meta
