#pragma once
#include "Ecs/Collector.h"

namespace Engine {

// A part of the game's rules that works on entities.
class System {
public:
    virtual ~System() = default;
    virtual void Initialize() {}
    virtual void Execute() {}
    // After all have executed.
    virtual void Cleanup() {}
    virtual void TearDown() {}
    // Reacts to nothing from now on.
    virtual void Deactivate() {}
};

// Systems, or groups of them, that run in the order of the list.
class SystemGroup : public System {
public:
    // What a system throws in Initialize and Execute ends the group's run, or is raised when all others have run, too.
    // Nothing ever keeps the others from the rest.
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

// Runs when something has happened to entities since its last run: they have entered or left the groups of its
// triggers, and still pass its filter. Those that don't are forgotten; those that come while it runs wait.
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
    // Also asked about entities that were destroyed meanwhile, which read as none.
    virtual bool Filter(Entity entity) { return bool(entity); }
    virtual void React(const std::vector<Entity>& entities) = 0;

private:
    Collector<Context> _collector;
    std::vector<Entity> _entities;
};

} // namespace Engine
