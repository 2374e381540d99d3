#pragma once
#include "Shell/Common/ViewModelFactory.h"

namespace Kvd::Ibo::UI {

// Returns a view model for each key of a list that never changes.
template<class Keys, class Factory> auto ViewModelsOf(const Keys& keys, const Factory& make) {
    List<decltype(make(*std::begin(keys)))> items;
    for (const auto& key : keys) items.Add(make(key));
    return items;
}

// Returns the first view model for which the test holds, or none.
template<class Items, class Test> auto FindViewModel(const Items& items, Test test) {
    const auto found = std::ranges::find_if(items, test);
    return found == std::end(items) ? nullptr : *found;
}

} // namespace Kvd::Ibo::UI

using Kvd::Ibo::UI::FindViewModel;
using Kvd::Ibo::UI::ViewModelsOf;
