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

// A component declares itself unique by: static constexpr bool IsUnique = true;
template<class T>
concept OneOfAKind = T::IsUnique;

// Concatenates component lists that are declared in several namespaces.
template<class... Lists> struct JoinLists;
template<class... T> struct JoinLists<ComponentList<T...>> {
    using List = ComponentList<T...>;
};
template<class... T, class... U, class... Rest> struct JoinLists<ComponentList<T...>, ComponentList<U...>, Rest...> {
    using List = JoinLists<ComponentList<T..., U...>, Rest...>::List;
};
template<class... Lists> using JoinedList = JoinLists<Lists...>::List;

// The untyped part of a context.
class EntityContextBase {
public:
    explicit EntityContextBase(ContextInfo info);
    EntityContextBase(const EntityContextBase&) = delete;
    ~EntityContextBase();

    const ContextInfo& Info() const { return _info; }

    // Destroys all entities, and restarts the creation index at 0.
    void Reset();

    // Emits each entity right after it is destroyed.
    const Observable<Entity>& EntityDestroyed() const { return _destroyed; }

protected:
    EntityBase Create();
    const std::shared_ptr<EntityGroupBase>& GroupOf(const EntityMatcher& matcher);
    // Returns the group of all entities with this component.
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
        EntityGroupBase* owners = nullptr;    // all that have it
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

    // Returns the cached group for these conditions of Ecs/EntityMatcher.h.
    template<class... Conditions> Group GetGroup() {
        static constexpr EntityMatcher matcher = EntityMatcher::Make<typename Self::Components, Conditions...>();
        static_assert(!matcher.all.IsEmpty() || !matcher.any.IsEmpty(), "Say what the entities have.");
        return Group(GroupOf(matcher));
    }

    // Looks up the component's index: returns the entity or none, or a list when keys may repeat.
    template<class T> auto Find(const typename T::Index::Key& key) const {
        using Index = typename T::Index;
        return Index::template Find<Entity>(static_cast<const Index*>(FindIndex(Kind<T>())), key);
    }

    // The entity that has the unique component, or none.
    template<OneOfAKind T> Entity GetUniqueEntity() { return Entity(GroupOf(Kind<T>()).Single()); }
    template<OneOfAKind T> bool Has() { return bool(GetUniqueEntity<T>()); }
    template<OneOfAKind T> T& Get() { return Existing<T>().template Get<T>(); }
    // Creates the entity of a unique component; throws when it exists.
    template<OneOfAKind T, class... A>
    Entity Set(A&&... fields) requires(!std::is_empty_v<T>)
    {
        if (Has<T>()) ThrowUniqueExists(Kind<T>());
        const Entity entity = CreateEntity();
        entity.template Add<T>(std::forward<A>(fields)...);
        return entity;
    }
    // Replaces a unique component, and creates its entity if needed.
    template<OneOfAKind T, class... A> void Replace(A&&... fields) {
        const Entity entity = GetUniqueEntity<T>();
        (entity ? entity : CreateEntity()).template Replace<T>(std::forward<A>(fields)...);
    }
    // Destroys the whole entity of a unique component.
    template<OneOfAKind T> void Remove() { Existing<T>().Destroy(); }
    // Creates or destroys the entity of a unique flag.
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
