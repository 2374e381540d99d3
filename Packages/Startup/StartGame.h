#pragma once
#include "Tasks/Async.h"

namespace Roomfall {

// Boots the game, once, from what a start option has run instead of it. It is a service of the root scope.
struct StartGame : std::function<Async<>()> {
    using function::function;
};

} // namespace Roomfall
