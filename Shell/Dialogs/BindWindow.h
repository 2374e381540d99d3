#pragma once
#include "DI/Container.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Root {

// Shows the dialog, and disposes it in the end if it can be.
Async<> ShowOnce(std::shared_ptr<IRootViewModel> root, IRootViewModel::Dialog dialog, bool isBackgroundBlured,
    CancellationToken token);

enum class Background { Clear, Blurred };

// When the function of a window finishes. What opens as soon as another window begins to close takes its place, and the
// page below isn't seen between the two.
enum class Finish { WhenGone, WhenClosing };

// Returns a task that finishes when the dialog begins to close, or else with the task that shows it.
Async<> UntilClosing(std::shared_ptr<const ICloseableNoRxViewModel> dialog, Async<> showing);

// Registers a function that opens a dialog, which is made anew each time, and finishes when that is closed:
//
//     struct ShowHeroLevelUp : std::function<Async<>(HeroId heroId, CancellationToken token)> { … };
//     BindWindow<ShowHeroLevelUp, HeroLevelUpViewModel>(scope);
//
// The view model gets the arguments but the token, and then what else its constructor asks for.
template<class D, std::derived_from<IDialogsStack> C>
void BindWindow(
    Jub::DI::IScopeConfiguration& scope, Background background = Background::Clear, Finish finish = Finish::WhenGone) {
    scope.Share<D>([background, finish](Jub::DI::IScope& scope) {
        return D([scope = scope.weak_from_this(), background, finish](auto... arguments) {
            auto given = std::tie(arguments...);
            constexpr size_t last = sizeof...(arguments) - 1;
            const auto locked = Jub::DI::Lock(scope);
            std::shared_ptr<C> dialog = [&]<size_t... I>(std::index_sequence<I...>) {
                return std::shared_ptr<C>(Jub::DI::Construct<C>(*locked, std::move(std::get<I>(given))...));
            }(std::make_index_sequence<last>());
            const Async<> showing = ShowOnce(locked->template Resolve<IRootViewModel>(), dialog,
                background == Background::Blurred, std::move(std::get<last>(given)));
            return finish == Finish::WhenGone ? showing : UntilClosing(dialog, showing);
        });
    });
}

} // namespace Kvd::Ibo::UI::Root

using Kvd::Ibo::UI::Root::BindWindow;
