#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Streams/FirstError.h"

namespace Gameplay::ECS::Systems {

namespace {

// Destroys what has ToDelete in one of the contexts.
template<auto Context> struct DeleteEntitySystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        FirstError error;
        for (const auto entity : _deleted) error.Guard([&] { entity.Destroy(); });
        error.Raise();
    }

private:
    const std::remove_cvref_t<decltype(std::declval<Contexts>().*Context)>::Group _deleted =
        (_contexts.*Context).template GetGroup<AllOf<ToDeleteComponent>>();
};
const MatchSystem<DeleteEntitySystem<&Contexts::game>> game;
const MatchSystem<DeleteEntitySystem<&Contexts::events>> events;
const MatchSystem<DeleteEntitySystem<&Contexts::hUD>> hUD;
const MatchSystem<DeleteEntitySystem<&Contexts::effects>> effects;
const MatchSystem<DeleteEntitySystem<&Contexts::modifiers>> modifiers;
const MatchSystem<DeleteEntitySystem<&Contexts::vfx>> vfx;

} // namespace

} // namespace Gameplay::ECS::Systems
