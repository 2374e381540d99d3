#include "Ecs/System.h"

#include "Streams/FirstError.h"

namespace Engine {

void SystemGroup::ForEach(void (System::*call)(), OnError onError) {
    FirstError error;
    for (const auto& system : _systems) {
        if (onError == OnError::Stop)
            (*system.*call)();
        else
            error.Guard([&] { (*system.*call)(); });
    }
    error.Raise();
}

} // namespace Engine
