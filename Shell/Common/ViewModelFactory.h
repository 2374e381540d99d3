#pragma once
#include "Mvvm/ValueQuery.h"
#include "Mvvm/ViewModelCollection.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Ibo::UI {

// A function that constructs a view model from these arguments and from the services that its constructor asks for. The
// services are resolved at each call, so view models may create each other in a cycle:
//
//     using HeroViewModelFactory = ViewModelFactory<HeroViewModel, HeroId>;
//     BindFactories<HeroViewModelFactory, SkillViewModelFactory>(scope);
template<class T, class... A> struct ViewModelFactory : std::function<std::shared_ptr<T>(A...)> {
    using Product = T;
    using std::function<std::shared_ptr<T>(A...)>::function;
};

template<class... F> void BindFactories(Jub::DI::IScopeConfiguration& scope) {
    (scope.BindFactory<F, typename F::Product>(), ...);
}

// A child view model that is created on first use, and again only when its key has changed.
template<class T> using CachedChild = Mvvm::ValueQuery<std::shared_ptr<T>>;

// A list of view models, one for each key. A view model is kept as long as its key is listed.
template<class T> using ViewModels = std::shared_ptr<Mvvm::ViewModelCollection<std::shared_ptr<T>>>;

template<class T, class G, class C> ViewModels<T> MakeViewModels(G getKeys, C create, Mvvm::VersionSource versions) {
    return Mvvm::ViewModelCollection<std::shared_ptr<T>>::Create(
        std::move(getKeys), std::move(create), std::move(versions));
}

// Returns the position of the first view model that passes the test, or -1.
template<class T, class F> int32_t IndexOfFirst(const ViewModels<T>& viewModels, F test) {
    const auto found = std::ranges::find_if(*viewModels, test);
    return found == viewModels->end() ? -1 : found - viewModels->begin();
}

// Adapts a factory to keys that point to its argument: prices and rewards are compared by identity.
template<class F> auto ByIdentity(std::shared_ptr<F> factory) {
    return [factory = std::move(factory)](const auto* key) { return (*factory)(*key); };
}

} // namespace Kvd::Ibo::UI

using Kvd::Ibo::UI::BindFactories;
using Kvd::Ibo::UI::ByIdentity;
using Kvd::Ibo::UI::CachedChild;
using Kvd::Ibo::UI::IndexOfFirst;
using Kvd::Ibo::UI::MakeViewModels;
using Kvd::Ibo::UI::ViewModelFactory;
using Kvd::Ibo::UI::ViewModels;
