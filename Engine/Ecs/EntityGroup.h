#pragma once
#include "Ecs/Entity.h"
#include "Ecs/EntityMatcher.h"

namespace Engine {

class CollectorBase;
class EntityGroupBase;

// What a collector waits for.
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
    // The only one, or none; more are an error.
    EntityBase Single() const;

    // Takes the entity in or out as its components say.
    void Update(EntityBase entity);
    void Enter(EntityBase entity);
    void Leave(EntityBase entity);
    // A component of the entity has been replaced.
    void Renew(EntityBase entity);

    std::vector<CollectorBase*> onAdded, onRemoved;

private:
    template<class E> friend class EntityWalk;

    bool Contains(EntityBase entity) const {
        const size_t place = entity.Place();
        return place < _positions.size() && _positions[place] >= 0;
    }
    void CloseGaps();

    const EntityMatcher _matcher;
    std::vector<EntityBase> _entities; // none where one has left
    std::vector<int32_t> _positions;   // of each entity among them, by its place in the context; -1 when it isn't there
    int32_t _count = 0;
    int32_t _walks = 0; // how many loops walk it; meanwhile nobody moves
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

    // Made anew, which spares the loop to compare its life at each use.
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
// Entities may come and go while a loop walks the group: it leaves out who has left, and who comes is for the next
// loop.
template<class Context> class EntityGroup {
public:
    explicit EntityGroup(std::shared_ptr<EntityGroupBase> group) : _group(std::move(group)) {}

    int32_t Count() const { return _group->Count(); }
    bool IsEmpty() const { return Count() == 0; }
    // The only one, or none; more are an error.
    EntityOf<Context> Single() const { return EntityOf<Context>(_group->Single()); }

    auto begin() const { return EntityWalk<EntityOf<Context>>(*_group); }
    std::default_sentinel_t end() const { return {}; }

    // Whether one of them passes the test.
    template<class Test> bool Any(Test test) const {
        for (const EntityOf<Context> entity : *this)
            if (test(entity)) return true;
        return false;
    }

    // For collectors: who has come, who has left. Who gets a component of the group's again counts as come.
    GroupTrigger Added() const { return {_group, true, false}; }
    GroupTrigger Removed() const { return {_group, false, true}; }
    GroupTrigger AddedOrRemoved() const { return {_group, true, true}; }

private:
    std::shared_ptr<EntityGroupBase> _group;
};

} // namespace Engine
