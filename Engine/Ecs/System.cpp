#include "Ecs/System.h"

namespace Engine {

void SystemGroup::Initialize() {
    for (const auto& system : _systems) system->Initialize();
}

void SystemGroup::Execute() {
    for (const auto& system : _systems) system->Execute();
}

void SystemGroup::Cleanup() {
    for (const auto& system : _systems) system->Cleanup();
}

void SystemGroup::TearDown() {
    for (const auto& system : _systems) system->TearDown();
}

void SystemGroup::Deactivate() {
    for (const auto& system : _systems) system->Deactivate();
}

} // namespace Engine
