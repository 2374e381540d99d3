#pragma once
#include "Ecs/Entity.h"
#include "Types/Map.h"

namespace Engine {

// Finds the entities of a context by a field of a component, which names its index:
//
//     struct EntityIdComponent {
//         EntityId id;
//         using Index = PrimaryIndex<&EntityIdComponent::id>;
//     };
class EntityIndex {
public:
    virtual ~EntityIndex() = default;
    virtual void Add(const EntityBase& entity, const void* component) = 0;
    virtual void Remove(const EntityBase& entity, const void* component) = 0;
    virtual void Replace(const EntityBase& entity, const void* before, const void* after) = 0;

protected:
    [[noreturn]] static void ThrowTaken(const String& key);
};

template<auto Field> struct FieldTypes;
template<class T, class V, V T::* Field> struct FieldTypes<Field> {
    using Component = T;
    using Value = V;
};

template<auto Field, class Entries> class FieldIndex : public EntityIndex {
public:
    using Key = typename FieldTypes<Field>::Value;

    void Replace(const EntityBase& entity, const void* before, const void* after) final {
        if (KeyOf(before) == KeyOf(after)) return;
        Add(entity, after);
        Remove(entity, before);
    }

protected:
    static const Key& KeyOf(const void* component) {
        return static_cast<const typename FieldTypes<Field>::Component*>(component)->*Field;
    }

    Map<Key, Entries> _entities;
};

// No two entities have the same key; a second one is an error.
template<auto Field> class PrimaryIndex final : public FieldIndex<Field, EntityBase> {
public:
    using Key = typename PrimaryIndex::Key;

    // Returns the entity, or none. The index is nullptr until the component is first added.
    template<class Entity> static Entity Find(const PrimaryIndex* index, const Key& key) {
        const EntityBase* found = index ? index->_entities.Find(key) : nullptr;
        return found ? Entity(*found) : nullptr;
    }

private:
    void Add(const EntityBase& entity, const void* component) override {
        const Key& key = this->KeyOf(component);
        if (this->_entities.Contains(key)) this->ThrowTaken(KeyText(key));
        this->_entities.Add(key, entity);
    }
    void Remove(const EntityBase&, const void* component) override { this->_entities.Remove(this->KeyOf(component)); }
};

// Finds entities by a field, any number of which may have the same value.
template<auto Field> class PlainIndex final : public FieldIndex<Field, std::vector<EntityBase>> {
public:
    using Key = typename PlainIndex::Key;

    // Returns the entities with this key, in order of entry.
    template<class Entity> static std::vector<Entity> Find(const PlainIndex* index, const Key& key) {
        const std::vector<EntityBase>* found = index ? index->_entities.Find(key) : nullptr;
        return found ? std::vector<Entity>(found->begin(), found->end()) : std::vector<Entity>();
    }

private:
    void Add(const EntityBase& entity, const void* component) override {
        this->_entities.GetOrAdd(this->KeyOf(component)).push_back(entity);
    }
    void Remove(const EntityBase& entity, const void* component) override {
        std::vector<EntityBase>& entities = this->_entities.Get(this->KeyOf(component));
        std::erase(entities, entity);
        if (entities.empty()) this->_entities.Remove(this->KeyOf(component));
    }
};

} // namespace Engine
