#pragma once
#include "Ecs/Collector.h"

namespace Engine {

// A part of the game's rules that works on entities.
class System {
public:
    virtual ~System() = default;
    virtual void Initialize() {}
    virtual void Execute() {}
    // Runs after all systems of the group have executed.
    virtual void Cleanup() {}
    virtual void TearDown() {}
    // Stops reacting to triggers.
    virtual void Deactivate() {}
};

// Systems, or groups of them, that run in the order of the list.
class SystemGroup : public System {
public:
    // Whether an exception in Initialize or Execute stops the group, or is rethrown after the other systems have run.
    // The other calls always reach all systems.
    enum class OnError { Stop, GoOn };

    explicit SystemGroup(OnError onError = OnError::Stop) : _onError(onError) {}

    void Add(std::shared_ptr<System> system) { _systems.push_back(std::move(system)); }

    void Initialize() override { ForEach(&System::Initialize, _onError); }
    void Execute() override { ForEach(&System::Execute, _onError); }
    void Cleanup() override { ForEach(&System::Cleanup, OnError::GoOn); }
    void TearDown() override { ForEach(&System::TearDown, OnError::GoOn); }
    void Deactivate() override { ForEach(&System::Deactivate, OnError::GoOn); }

private:
    void ForEach(void (System::*call)(), OnError onError);

    std::vector<std::shared_ptr<System>> _systems;
    const OnError _onError;
};

// Runs for the entities that its triggers have collected since its last run and that still pass its filter. Entities
// collected during a run wait for the next.
template<class Context> class ReactiveSystem : public System {
public:
    using Entity = EntityOf<Context>;

    explicit ReactiveSystem(std::vector<GroupTrigger> triggers) : _collector(std::move(triggers)) {}

    void Execute() final {
        std::vector<Entity> entities = std::exchange(_entities, {});
        _collector.Take(entities);
        std::erase_if(entities, [this](Entity entity) { return !Filter(entity); });
        if (!entities.empty()) React(entities);
        _entities = std::move(entities); // its memory serves again
    }
    void Deactivate() final { _collector.Deactivate(); }

protected:
    // Decides which entities React gets. It is called for destroyed entities, too; they read as none.
    virtual bool Filter(Entity entity) { return bool(entity); }
    virtual void React(const std::vector<Entity>& entities) = 0;

private:
    Collector<Context> _collector;
    std::vector<Entity> _entities;
};

} // namespace Engine
