#pragma once
#include "Ecs/System.h"
#include "Match/Contexts.h"

// A kind of system that a match has.
struct MatchSystemEntry {
    using Maker = std::shared_ptr<System> (*)(Contexts& contexts);

    MatchSystemEntry(std::string_view className, Maker make);

    static const MatchSystemEntry* First();
    // By the short name of its class, or nullptr.
    static const MatchSystemEntry* Find(std::string_view name);

    std::string_view name;
    Maker make;
    const MatchSystemEntry* next;
};

// Adds a system to every match; Match/SystemOrder.h says when it runs. Nothing else needs to know the class:
//
//     struct PauseSystem final : System {
//         explicit PauseSystem(Contexts& contexts);
//         void Execute() override;
//     };
//     const MatchSystem<PauseSystem> entry;
template<class T> struct MatchSystem : MatchSystemEntry {
    MatchSystem()
        : MatchSystemEntry(FullName<T>(),
              [](Contexts& contexts) -> std::shared_ptr<System> { return std::make_shared<T>(contexts); }) {}
};
