#pragma once
#include "Ecs/Entity.h"
#include "Ecs/EntityMatcher.h"

namespace Engine {

class CollectorBase;
class EntityGroupBase;

// The changes of a group that a collector listens to.
struct GroupTrigger {
    std::shared_ptr<EntityGroupBase> group;
    bool onAdded, onRemoved;
};

// The entities of a context that match, in order of entry, always up to date.
class EntityGroupBase {
public:
    explicit EntityGroupBase(const EntityMatcher& matcher) : _matcher(matcher) {}
    EntityGroupBase(const EntityGroupBase&) = delete;

    const EntityMatcher& Matcher() const { return _matcher; }
    int32_t Count() const { return _count; }
    // Returns the only entity, or none; throws when there are several.
    EntityBase Single() const;

    // Adds or removes the entity as its components now match.
    void Update(EntityBase entity);
    void Enter(EntityBase entity);
    void Leave(EntityBase entity);
    // Called when a component of the entity has been replaced.
    void Renew(EntityBase entity);

    std::vector<CollectorBase*> onAdded, onRemoved;

private:
    template<class E> friend class EntityWalk;

    bool Contains(EntityBase entity) const {
        const size_t index = entity.Index();
        return index < _positions.size() && _positions[index] >= 0;
    }
    void CloseGaps();

    const EntityMatcher _matcher;
    std::vector<EntityBase> _entities; // none where one has left
    std::vector<int32_t> _positions;   // of each entity among them, by its place in the context; -1 when it isn't there
    int32_t _count = 0;
    int32_t _walks = 0; // how many loops walk it; meanwhile entities keep their places
};

template<class E> class EntityWalk {
public:
    explicit EntityWalk(EntityGroupBase& group) : _group(group), _end(group._entities.size()) {
        group._walks++;
        ++*this;
    }
    EntityWalk(const EntityWalk&) = delete;
    EntityWalk& operator=(const EntityWalk&) = delete;
    ~EntityWalk() { _group._walks--; }

    // Returns a fresh value, so that the loop need not check its generation at each use.
    E operator*() const { return E(EntityBase(*_current._block, _current._row)); }
    EntityWalk& operator++() {
        _current = {};
        while (_current.IsNone() && _next < _end) _current = _group._entities[_next++];
        return *this;
    }
    bool operator==(std::default_sentinel_t) const { return _current.IsNone(); }

private:
    EntityGroupBase& _group;
    EntityBase _current;
    size_t _next = 0, _end = 0;
};

// for (GameEntity bot : _bots) { ... }
// Entities may come and go while a loop walks the group: it skips those that have left, and leaves new ones to the next
// loop.
template<class Context> class EntityGroup {
public:
    explicit EntityGroup(std::shared_ptr<EntityGroupBase> group) : _group(std::move(group)) {}

    int32_t Count() const { return _group->Count(); }
    bool IsEmpty() const { return Count() == 0; }
    // Returns the only entity, or none; throws when there are several.
    EntityOf<Context> Single() const { return EntityOf<Context>(_group->Single()); }

    auto begin() const { return EntityWalk<EntityOf<Context>>(*_group); }
    std::default_sentinel_t end() const { return {}; }

    // Returns whether any entity passes the test.
    template<class Test> bool Any(Test test) const {
        for (const EntityOf<Context> entity : *this)
            if (test(entity)) return true;
        return false;
    }

    // Triggers for collectors. Replacing one of the group's components counts as adding the entity.
    GroupTrigger Added() const { return {_group, true, false}; }
    GroupTrigger Removed() const { return {_group, false, true}; }
    GroupTrigger AddedOrRemoved() const { return {_group, true, true}; }

private:
    std::shared_ptr<EntityGroupBase> _group;
};

} // namespace Engine
