#include "Ecs/Collector.h"

namespace Engine {

CollectorBase::CollectorBase(std::vector<GroupTrigger> triggers) : _triggers(std::move(triggers)) {
    for (const GroupTrigger& trigger : _triggers) {
        if (trigger.onAdded) trigger.group->onAdded.push_back(this);
        if (trigger.onRemoved) trigger.group->onRemoved.push_back(this);
    }
}

void CollectorBase::Collect(const EntityBase& entity) {
    const size_t index = entity.Index();
    if (index >= _generations.size()) _generations.resize(index + EntityBlock::Size);
    if (std::exchange(_generations[index], entity._generation) != entity._generation) _entities.push_back(entity);
}

void CollectorBase::Deactivate() {
    for (const GroupTrigger& trigger : std::exchange(_triggers, {})) {
        std::erase(trigger.group->onAdded, this);
        std::erase(trigger.group->onRemoved, this);
    }
    Clear();
}

void CollectorBase::Clear() {
    for (const EntityBase& entity : _entities) _generations[entity.Index()] = 0;
    _entities.clear();
}

} // namespace Engine
