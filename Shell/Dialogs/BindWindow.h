#pragma once
#include "DI/Container.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Root {

// Shows the dialog, and disposes it in the end if it can be.
Async<> ShowOnce(std::shared_ptr<IRootViewModel> root, IRootViewModel::Dialog dialog, bool isBackgroundBlured,
    CancellationToken token);

enum class Background { Clear, Blurred };

// Registers a function that opens a dialog, which is made anew each time, and finishes when that is closed:
//
//     struct ShowHeroLevelUp : std::function<Async<>(HeroId heroId, CancellationToken token)> { … };
//     BindWindow<ShowHeroLevelUp, HeroLevelUpViewModel>(scope);
//
// The view model gets the arguments but the token, and then what else its constructor asks for.
template<class D, std::derived_from<IDialogsStack> C>
void BindWindow(Jub::DI::IScopeConfiguration& scope, Background background = Background::Clear) {
    scope
        .Register<D>([background](Jub::DI::IScope& scope) {
        return D([scope = scope.weak_from_this(), background](auto... arguments) {
            auto given = std::tie(arguments...);
            constexpr size_t last = sizeof...(arguments) - 1;
            const auto locked = Jub::DI::Lock(scope);
            std::shared_ptr<C> dialog = [&]<size_t... I>(std::index_sequence<I...>) {
                return std::shared_ptr<C>(Jub::DI::Construct<C>(*locked, std::move(std::get<I>(given))...));
            }(std::make_index_sequence<last>());
            return ShowOnce(locked->template Resolve<IRootViewModel>(), std::move(dialog),
                background == Background::Blurred, std::move(std::get<last>(given)));
        });
    }).ReuseScope();
}

} // namespace Kvd::Ibo::UI::Root

using Kvd::Ibo::UI::Root::BindWindow;
