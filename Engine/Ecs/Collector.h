#pragma once
#include "Ecs/EntityGroup.h"

namespace Engine {

// Collects each triggered entity once, until they are taken.
class CollectorBase {
public:
    explicit CollectorBase(std::vector<GroupTrigger> triggers);
    CollectorBase(const CollectorBase&) = delete;
    ~CollectorBase() { Deactivate(); }

    void Collect(const EntityBase& entity);
    // Stops collecting, and drops the collected entities.
    void Deactivate();

protected:
    void Clear();

    std::vector<EntityBase> _entities;

private:
    std::vector<GroupTrigger> _triggers;
    std::vector<uint32_t> _generations; // by index in the context: which of its entities was collected; 0 for none
};

// Collector<GameContext> _wounded{{_healths.Added(), _shields.Removed()}};
// An entity that was destroyed meanwhile is among the others, and reads as none.
template<class Context> class Collector : public CollectorBase {
public:
    using CollectorBase::CollectorBase;

    // Moves the collected entities out, in order of collection.
    void Take(std::vector<EntityOf<Context>>& entities) {
        entities.clear();
        for (const EntityBase& entity : _entities) entities.push_back(EntityOf<Context>(entity));
        Clear();
    }
};

} // namespace Engine
