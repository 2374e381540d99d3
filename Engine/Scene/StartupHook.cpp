#include "Scene/StartupHook.h"

namespace Engine {

void StartupHook::RunAll() {
    for (const StartupStage stage : {StartupStage::Reset, StartupStage::Load, StartupStage::Scenes})
        for (const StartupHook* hook : All())
            if (hook->_stage == stage) hook->_call();
}

} // namespace Engine
