#include "Core/MatchSystems.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"
#include "Core/SystemOrder.h"
#include "Streams/FirstError.h"

namespace {

using SystemsByName = std::map<std::string_view, std::shared_ptr<System>>;

// Returns the systems that the group now has. Those in `systems`, of another group, are used again.
SystemsByName Fill(
    SystemGroup& group, std::span<const std::string_view> order, Contexts& contexts, SystemsByName systems = {}) {
    for (const std::string_view name : order) {
        const MatchSystemEntry* entry = MatchSystemEntry::Find(name);
        if (!entry) continue; // a test program with some of the layers lacks the systems of the others
        std::shared_ptr<System>& system = systems[name];
        if (!system) system = entry->make(contexts);
        group.Add(system);
    }
    return systems;
}

// A system without a place would never run.
void CheckPlaces() {
    for (const MatchSystemEntry* entry : MatchSystemEntry::All()) {
        const auto has = [&](const auto& order) {
            return std::ranges::find(order, entry->name.View()) != std::end(order);
        };
        if (!has(SystemOrder::Core) && !has(SystemOrder::FixedUpdate) && !has(SystemOrder::LateUpdate) &&
            !has(SystemOrder::Clean))
            throw InvalidOperationException("SystemOrder.h has no place for " + entry->name + ".");
    }
}

} // namespace

MatchSystems::MatchSystems(Contexts& contexts) : _contexts(contexts) {
    CheckPlaces();
    const SystemsByName coreSystems = Fill(core, SystemOrder::Core, contexts);
    Fill(pauseResistant, SystemOrder::PauseResistant, contexts, coreSystems);
    Fill(fixedUpdate, SystemOrder::FixedUpdate, contexts);
    const SystemsByName lateSystems = Fill(lateUpdate, SystemOrder::LateUpdate, contexts);
    Fill(pauseResistantLateUpdate, SystemOrder::PauseResistantLateUpdate, contexts, lateSystems);
    Fill(clean, SystemOrder::Clean, contexts);
}

void MatchSystems::Initialize() {
    for (SystemGroup* group : {&core, &fixedUpdate, &lateUpdate, &clean}) group->Initialize();
}

void MatchSystems::Update(const Time& time) {
    const bool isPaused = IsPaused();
    if (!isPaused) _contexts.game.Replace<TimeComponent>(time.frame, time.scaled, time.delta, time.unscaled);
    RunPass<UpdateComponent>(time.delta, isPaused ? pauseResistant : core);
}

void MatchSystems::FixedUpdate(const Time& time) {
    if (!IsPaused()) RunPass<FixedUpdateComponent>(time.delta, fixedUpdate);
}

void MatchSystems::LateUpdate(const Time& time) {
    RunPass<LateUpdateComponent>(time.delta, IsPaused() ? pauseResistantLateUpdate : lateUpdate);
}

void MatchSystems::Clean() {
    FirstError error;
    error.Guard([&] { clean.Execute(); });
    error.Guard([&] { clean.Cleanup(); });
    error.Raise();
}

void MatchSystems::TearDown() {
    FirstError error;
    for (SystemGroup* group : {&core, &fixedUpdate, &lateUpdate, &clean}) {
        error.Guard([&] { group->TearDown(); });
        group->Deactivate();
    }
    error.Raise();
}

bool MatchSystems::IsPaused() { return _contexts.singleton.uniqueEntity().Has<PausedComponent>(); }

template<class Flag> void MatchSystems::RunPass(float deltaTime, SystemGroup& group) {
    const EventsEntity tick = _contexts.events.CreateEntity();
    tick.Set<Flag>(true);
    tick.Set<GlobalEventComponent>(true);
    tick.Add<DeltaTimeComponent>(deltaTime);
    tick.Set<ToDeleteComponent>(true);

    FirstError error;
    error.Guard([&] { group.Execute(); });
    error.Guard([&] { group.Cleanup(); });
    error.Guard([&] { Clean(); });
    error.Raise();
}
