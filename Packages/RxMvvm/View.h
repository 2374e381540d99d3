#pragma once
#include "Bindings/ViewBinder.h"

namespace Jub::RxMvvm {

// A view whose class says in code what it shows of a view model:
//
//     viewModel->title().Subscribe([this](const String& text) { title->text(text); }).AddTo(container);
template<class TViewModel> class View : public Component, public Kvd::Mvvm::IBindable<TViewModel> {
protected:
    // Whatever has to end with the binding goes into the container.
    virtual void OnBind(std::shared_ptr<TViewModel> viewModel, const Kvd::Mvvm::BindingContext& context,
        CompositeDisposable& container) = 0;

private:
    Kvd::Mvvm::BindingHandle Bind(
        std::shared_ptr<TViewModel> viewModel, const Kvd::Mvvm::BindingContext& context) final {
        const auto container = std::make_shared<CompositeDisposable>();
        OnBind(std::move(viewModel), context, *container);
        return {[] {}, Disposable([container] { container->Dispose(); })};
    }
};

} // namespace Jub::RxMvvm
