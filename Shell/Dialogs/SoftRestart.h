#pragma once

namespace Kvd::Ibo {

// Loads the game between matches anew: logs in again and starts another session.
struct DoSoftRestart : std::function<void()> {
    using function::function;
};

} // namespace Kvd::Ibo

using Kvd::Ibo::DoSoftRestart;
