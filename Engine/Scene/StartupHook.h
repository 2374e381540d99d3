#pragma once
#include "Types/Registered.h"

namespace Engine {

// The stages of start-up hooks. They run in this order, all before the first scene.
enum class StartupStage {
    Reset,  // clears state left by an earlier start
    Load,   // fills tables of types and members
    Scenes, // prepares what the first scene will ask for
};

// A function that the program calls once when it starts: static const StartupHook hook(StartupStage::Load, LoadTable);
class StartupHook : public Registered<StartupHook> {
public:
    StartupHook(StartupStage stage, void (*call)(), std::source_location location = std::source_location::current())
        : Registered(location), _stage(stage), _call(call) {}

    static void RunAll();

private:
    StartupStage _stage;
    void (*_call)();
};

} // namespace Engine
