#pragma once

namespace Engine {

// Gives the calling thread a second stack for signal handlers, so that a stack overflow on it can still be reported.
// The stack is freed when the thread ends.
void AddSignalStack();

} // namespace Engine
