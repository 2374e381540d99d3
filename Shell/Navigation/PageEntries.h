#pragma once
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::Ibo::UI::Meta {

// A feature's reason for a badge on a button of the bottom bar:
//
//     static const PageBadge dailyBonusBadge(MainPages::Home, [](Jub::DI::IScope& scope) { return …; });
struct PageBadge : Registered<PageBadge> {
    using Test = bool (*)(Jub::DI::IScope& scope);

    PageBadge(MainPages page, Test isVisible, std::source_location location = std::source_location::current())
        : Registered(location), page(page), isVisible(isVisible) {}

    const MainPages page;
    const Test isVisible;
};

// The columns at both sides of the landing screen, its lower right corner, which leads into a run, and the row of the
// other game modes beside that.
enum class LandingPlace { Left, Right, Play, Modes };

// A feature's button on the landing screen, shown by the view of its view model. Lower orders come first.
//
//     static const ShowsOnLanding<DailyBonusButtonViewModel> dailyBonusButton(LandingPlace::Left, 10);
struct LandingEntry : Registered<LandingEntry> {
    using Make = Mvvm::IVersioned* (*)(Jub::DI::IScope& scope);

    LandingEntry(std::string_view name, LandingPlace place, int32_t order, Make make)
        : Registered(String(name)), place(place), order(order), make(make) {}

    const LandingPlace place;
    const int32_t order;
    const Make make;
};
template<std::derived_from<Mvvm::IVersioned> TViewModel> struct ShowsOnLanding : LandingEntry {
    ShowsOnLanding(LandingPlace place, int32_t order)
        : LandingEntry(FullName<TViewModel>(), place, order,
              [](Jub::DI::IScope& scope) -> Mvvm::IVersioned* { return Jub::DI::Construct<TViewModel>(scope); }) {}
};

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::LandingPlace;
using Kvd::Ibo::UI::Meta::PageBadge;
using Kvd::Ibo::UI::Meta::ShowsOnLanding;
