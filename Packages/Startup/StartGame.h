#pragma once
#include "DI/Scope.h"
#include "Tasks/Async.h"

namespace Roomfall {

// Boots the game, once, from what a start option has run instead of it. It is a service of the root scope.
struct StartGame : std::function<Async<>()> {
    using function::function;
};

// Returns the scope of the meta game, or nullptr while there is none. It is a service of the root scope.
struct FindMetaScope : std::function<std::shared_ptr<Jub::DI::IScope>()> {
    using function::function;
};

} // namespace Roomfall
