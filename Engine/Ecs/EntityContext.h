#pragma once
#include "Ecs/EntityGroup.h"
#include "Ecs/EntityIndex.h"
#include "Streams/Subject.h"
#include "Types/DescribeValues.h"

namespace Engine {

// What a context is called, and its kinds of components.
struct ContextInfo {
    struct Kind {
        const char* classKey;
        std::string_view className; // "Gameplay::ECS::Components::HealthComponent"

        String FullName() const; // "Gameplay.ECS.Components.HealthComponent"
        String Name() const;     // "Health"
    };

    String name;
    std::vector<Kind> kinds;
};

// The components of a context: the place in the list is the number of the kind.
template<class... T> struct ComponentList {
    static constexpr int32_t Count = sizeof...(T);
    static_assert(Count <= ComponentSet::MaxKinds);

    template<class C> static consteval int32_t IndexOf() {
        constexpr bool isSame[] = {__is_same(C, T)...};
        constexpr int32_t index = std::find(isSame, isSame + Count, true) - isSame;
        static_assert(index < Count, "The context has no such component.");
        return index;
    }

    static std::vector<ContextInfo::Kind> Kinds() { return {{&ClassKey<T>, FullName<T>()}...}; }
};

// Says so itself: static constexpr bool IsUnique = true;
template<class T>
concept OneOfAKind = T::IsUnique;

// Lists that are written in several namespaces, one after the other.
template<class... Lists> struct JoinLists;
template<class... T> struct JoinLists<ComponentList<T...>> {
    using List = ComponentList<T...>;
};
template<class... T, class... U, class... Rest> struct JoinLists<ComponentList<T...>, ComponentList<U...>, Rest...> {
    using List = JoinLists<ComponentList<T..., U...>, Rest...>::List;
};
template<class... Lists> using JoinedList = JoinLists<Lists...>::List;

// What contexts are without the types of their components.
class EntityContextBase {
public:
    explicit EntityContextBase(ContextInfo info);
    EntityContextBase(const EntityContextBase&) = delete;
    ~EntityContextBase();

    const ContextInfo& Info() const { return _info; }

    // Destroys all entities and counts from 0 again.
    void Reset();

    // Tells of each entity that has just been destroyed.
    const Observable<Entity>& EntityDestroyed() const { return _destroyed; }

protected:
    EntityBase Create();
    const std::shared_ptr<EntityGroupBase>& GroupOf(const EntityMatcher& matcher);
    // Of all that have this component.
    EntityGroupBase& GroupOf(int32_t kind);
    const EntityIndex* FindIndex(int32_t kind) const { return _kinds[kind].index.get(); }
    [[noreturn]] void ThrowUniqueExists(int32_t kind) const;
    [[noreturn]] void ThrowUniqueMissing(int32_t kind) const;

    const std::shared_ptr<EntityGroupBase> _all;

private:
    friend class EntityBase;

    struct Kind {
        const ComponentClass* type = nullptr;
        std::unique_ptr<EntityIndex> index;
        std::vector<EntityGroupBase*> groups; // those whose matcher names it
        EntityGroupBase* own = nullptr;       // of all that have it
    };

    void* Find(EntityBase entity, int32_t kind) const;
    void* Add(EntityBase entity, int32_t kind, const ComponentClass& type, void* value);
    void* Replace(EntityBase entity, int32_t kind, void* value);
    void Remove(EntityBase entity, int32_t kind);
    void Clear(EntityBase entity, int32_t kind);
    void Destroy(EntityBase entity);
    void AddBlock();

    const ContextInfo _info;
    std::vector<Kind> _kinds;
    Map<EntityMatcher, std::shared_ptr<EntityGroupBase>> _groups;
    std::vector<EntityBlock*> _blocks;
    std::vector<int32_t> _vacant; // places
    int32_t _nextCreationIndex = 0;
    Subject<Entity> _destroyed;
};

// Entities that can have the same components. A context lists them:
//
//     struct HUDContext : EntityContext<HUDContext> {
//         static constexpr std::string_view Name = "HUD";
//         using Components = ComponentList<AmmoLabelComponent, ToDeleteComponent, ...>;
//     };
//     using HUDEntity = EntityOf<HUDContext>;
//
// At most one entity has a unique component; the context gives short cuts to it.
template<class Self> class EntityContext : public EntityContextBase {
public:
    using Entity = EntityOf<Self>;
    using Group = EntityGroup<Self>;

    EntityContext() : EntityContextBase({Self::Name, Self::Components::Kinds()}) {}

    Entity CreateEntity() { return Entity(Create()); }
    Group Entities() const { return Group(_all); }

    // By conditions of Ecs/EntityMatcher.h; the same ones give the same group.
    template<class... Conditions> Group GetGroup() {
        static constexpr EntityMatcher matcher = EntityMatcher::Make<typename Self::Components, Conditions...>();
        static_assert(!matcher.all.IsEmpty() || !matcher.any.IsEmpty(), "Say what the entities have.");
        return Group(GroupOf(matcher));
    }

    // By the key of the component's index: the entity or none; a list when several may have the same.
    template<class T> auto Find(const typename T::Index::Key& key) const {
        using Index = typename T::Index;
        return Index::template Find<Entity>(static_cast<const Index*>(FindIndex(Kind<T>())), key);
    }

    // The entity that has the unique component, or none.
    template<OneOfAKind T> Entity GetUniqueEntity() { return Entity(GroupOf(Kind<T>()).Single()); }
    template<OneOfAKind T> bool Has() { return bool(GetUniqueEntity<T>()); }
    template<OneOfAKind T> T& Get() { return Existing<T>().template Get<T>(); }
    // Makes the entity; an error when there is one.
    template<OneOfAKind T, class... A>
    Entity Set(A&&... fields) requires(!std::is_empty_v<T>)
    {
        if (Has<T>()) ThrowUniqueExists(Kind<T>());
        const Entity entity = CreateEntity();
        entity.template Add<T>(std::forward<A>(fields)...);
        return entity;
    }
    // Makes the entity when there is none.
    template<OneOfAKind T, class... A> void Replace(A&&... fields) {
        const Entity entity = GetUniqueEntity<T>();
        (entity ? entity : CreateEntity()).template Replace<T>(std::forward<A>(fields)...);
    }
    // Destroys the entity with all that it has.
    template<OneOfAKind T> void Remove() { Existing<T>().Destroy(); }
    // Makes or destroys the entity of a flag.
    template<OneOfAKind T>
    void Set(bool value) requires std::is_empty_v<T>
    {
        if (value == Has<T>()) return;
        if (value)
            CreateEntity().template Set<T>(true);
        else
            Remove<T>();
    }

private:
    template<class T> static constexpr int32_t Kind() { return Self::Components::template IndexOf<T>(); }

    template<class T> Entity Existing() {
        const Entity entity = GetUniqueEntity<T>();
        if (!entity) ThrowUniqueMissing(Kind<T>());
        return entity;
    }
};

} // namespace Engine
