#include "Ecs/EntityGroup.h"

#include "Ecs/Collector.h"

namespace Engine {

EntityBase EntityGroupBase::Single() const {
    if (_count == 0) return {};
    if (_count > 1) throw EntityException("Group contains more that one entity", "Walk the group instead.");
    return *std::ranges::find_if(_entities, [](const EntityBase& entity) { return entity != EntityBase(); });
}

void EntityGroupBase::Update(EntityBase entity) {
    const bool matches = _matcher.Matches(entity.Kinds());
    if (matches == Contains(entity)) return;
    if (matches)
        Enter(entity);
    else
        Leave(entity);
}

void EntityGroupBase::Enter(EntityBase entity) {
    if (_walks == 0 && static_cast<int32_t>(_entities.size()) > 2 * _count) CloseGaps();
    const size_t index = entity.Index();
    if (index >= _positions.size()) _positions.resize(index + EntityBlock::Size, -1);
    _positions[index] = _entities.size();
    _entities.push_back(entity);
    _count++;
    for (CollectorBase* collector : onAdded) collector->Collect(entity);
}

void EntityGroupBase::Leave(EntityBase entity) {
    _entities[std::exchange(_positions[entity.Index()], -1)] = {};
    _count--;
    for (CollectorBase* collector : onRemoved) collector->Collect(entity);
}

void EntityGroupBase::Renew(EntityBase entity) {
    if (!Contains(entity)) return;
    for (CollectorBase* collector : onAdded) collector->Collect(entity);
}

void EntityGroupBase::CloseGaps() {
    std::erase(_entities, EntityBase());
    for (size_t i = 0; i < _entities.size(); i++) _positions[_entities[i].Index()] = i;
}

} // namespace Engine
