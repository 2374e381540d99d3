#include "Scene/StartupHook.h"

namespace Engine {

static StartupHook* hooks = nullptr;

StartupHook::StartupHook(StartupStage stage, void (*call)()) : _stage(stage), _call(call), _next(hooks) {
    hooks = this;
}

void StartupHook::RunAll() {
    for (const StartupStage stage : {StartupStage::Reset, StartupStage::Load, StartupStage::Scenes})
        for (const StartupHook* hook = hooks; hook; hook = hook->_next)
            if (hook->_stage == stage) hook->_call();
}

} // namespace Engine
