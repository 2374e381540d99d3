#pragma once
#include "Types/String.h"

namespace Engine {

// When a hook runs: all of one stage before the next, and all of them before the first scene.
enum class StartupStage {
    Reset,  // empties what may be left of an earlier start
    Load,   // fills tables of types and members
    Scenes, // prepares what the first scene will ask for
};

// A function that the program calls once when it starts: static const StartupHook hook(StartupStage::Load, LoadTable);
class StartupHook {
public:
    StartupHook(StartupStage stage, void (*call)());

    static void RunAll();

private:
    StartupStage _stage;
    void (*_call)();
    StartupHook* _next;
};

} // namespace Engine
