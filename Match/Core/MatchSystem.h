#pragma once
#include "Core/Contexts.h"
#include "Ecs/System.h"
#include "Types/Registered.h"

// The base of systems that work on the contexts of a match.
class GameplaySystem : public System {
public:
    explicit GameplaySystem(Contexts& contexts) : _contexts(contexts) {}

protected:
    Contexts& _contexts;
};

// A class of systems, registered by its name without the namespace.
struct MatchSystemEntry : Registered<MatchSystemEntry> {
    using Maker = std::shared_ptr<System> (*)(Contexts& contexts);

    MatchSystemEntry(std::string_view className, Maker make) : Registered(String(ShortName(className))), make(make) {}

    Maker make;
};

// Adds a system to every match; Core/SystemOrder.h says when it runs. Nothing else needs to know the class:
//
//     struct PauseSystem final : GameplaySystem {
//         using GameplaySystem::GameplaySystem;
//         void Execute() override;
//     };
//     const MatchSystem<PauseSystem> pauseSystem;
template<class T> struct MatchSystem : MatchSystemEntry {
    MatchSystem()
        : MatchSystemEntry(FullName<T>(),
              [](Contexts& contexts) -> std::shared_ptr<System> { return std::make_shared<T>(contexts); }) {}
};
