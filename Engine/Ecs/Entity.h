#pragma once
#include "Ecs/ComponentSet.h"
#include "Types/Exception.h"

namespace Engine {

class EntityContextBase;
class EntityIndex;
struct EntityBlock;
template<class Context> class EntityOf;

// An entity of any context. It looks component kinds up at run time, which entities of a known context avoid.
using Entity = EntityOf<void>;

// What went wrong, and a hint what to do about it on a line of its own.
struct EntityException : InvalidOperationException {
    EntityException(const String& message, const String& hint) : InvalidOperationException(message + "\n" + hint) {}
};

// Storage for a fixed number of entities, with one lazily allocated array for each component kind. Blocks are never
// freed, so a stale entity can always be checked.
struct EntityBlock {
    static constexpr int32_t Size = 64;

    struct Column {
        void* components = nullptr;
        uint64_t owners = 0; // a bit for each place
    };

    EntityBlock() { generations.fill(1); }

    std::array<uint32_t, Size> generations; // counts the entities that each place has had, from 1 on
    std::array<Column, ComponentSet::MaxKinds> columns;

    // Rarely read data lies apart, so that a loop over entities touches little more than their components.
    std::array<ComponentSet, Size> kinds; // the owners once more, by place
    std::array<int32_t, Size> creationIndices;
    EntityContextBase* context = nullptr;
    int32_t first = 0; // place of its first among all of the context
};

// The type-erased operations of a component class.
struct ComponentClass {
    int32_t size; // 0 for a flag, which has no data
    void* (*makeRow)();
    void (*deleteRow)(void* row);
    void (*swap)(void* a, void* b);
    void (*clear)(void* component);
    std::unique_ptr<EntityIndex> (*makeIndex)(); // when entities are found by it
};

template<class T>
constexpr ComponentClass ComponentClassOf = [] {
    ComponentClass result{};
    if constexpr (!std::is_empty_v<T>) {
        result = {
            .size = sizeof(T),
            .makeRow = []() -> void* { return new T[EntityBlock::Size](); },
            .deleteRow = [](void* row) { delete[] static_cast<T*>(row); },
            .swap = [](void* a, void* b) { std::swap(*static_cast<T*>(a), *static_cast<T*>(b)); },
            .clear = [](void* component) { std::exchange(*static_cast<T*>(component), T()); },
        };
        if constexpr (requires { typename T::Index; })
            result.makeIndex = []() -> std::unique_ptr<EntityIndex> { return std::make_unique<typename T::Index>(); };
    }
    return result;
}();

// Identifies a component class by its address.
template<class T> constexpr char ClassKey = 0;

// The untyped part of an entity: a slot, and the generation of that slot.
class EntityBase {
public:
    EntityBase() = default;
    EntityBase(EntityBlock& block, uint32_t row) : _block(&block), _row(row), _generation(block.generations[row]) {}

    // Returns whether the entity exists and has not been destroyed.
    explicit operator bool() const { return _block && _block->generations[_row] == _generation; }
    friend bool operator==(const EntityBase&, const EntityBase&) = default;
    uint32_t Hash() const { return HashCombine(Hasher<EntityBlock*>()(_block), HashCombine(_row, _generation)); }

    // Returns its number in the context's order of creation, from 0.
    int32_t CreationIndex() const {
        Check();
        return _block->creationIndices[_row];
    }
    // Removes all its components, then notifies the subscribers of EntityDestroyed.
    void Destroy() const;

protected:
    friend class CollectorBase;
    friend class EntityContextBase;
    friend class EntityGroupBase;
    template<class E> friend class EntityWalk;

    bool IsNone() const { return !_block; }
    // Throws when the entity has been destroyed.
    void Check() const {
        if (!*this) ThrowGone();
    }

    ComponentSet& Kinds() const { return _block->kinds[_row]; }
    int32_t Index() const { return _block->first + _row; }
    bool HasKind(int32_t kind) const { return *this && kind >= 0 && _block->columns[kind].owners >> _row & 1; }
    void CheckKind(int32_t kind) const {
        if (!HasKind(kind)) ThrowMissing(*this, kind);
    }
    bool IsOf(std::string_view contextName) const;
    // Returns the index of a component class in the entity's context, or -1.
    int32_t FindKind(const char* classKey) const;

    // Adds or replaces a component; the value is moved from.
    void* AddKind(int32_t kind, const ComponentClass& type, void* value) const;
    void* ReplaceKind(int32_t kind, const ComponentClass& type, void* value) const;
    void RemoveKind(int32_t kind) const;
    void SetFlag(int32_t kind, const ComponentClass& type, bool value) const {
        if (value == HasKind(kind)) return;
        if (value)
            AddKind(kind, type, nullptr);
        else
            RemoveKind(kind);
    }

    EntityBlock* _block = nullptr;
    uint32_t _row = 0;
    uint32_t _generation = 0;

private:
    [[noreturn]] static void ThrowGone();
    // Takes a copy, so that the entity may stay in registers.
    [[noreturn]] static void ThrowMissing(EntityBase entity, int32_t kind);
};

// An entity of this context, or none: a small value that may be kept. When the entity has been destroyed, it reads as
// none: it has no components, and to change it is an error.
//
//     GameEntity bot = game.CreateEntity();
//     bot.Add<HealthComponent>(100, 100);
//     bot.Set<EnemyComponent>(true);
//     bot.Get<HealthComponent>().health -= 10; // notifies no group; Replace does
//
// A component stays where it is, also when it is replaced, until it is removed.
template<class Context> class EntityOf : public EntityBase {
public:
    EntityOf() = default;
    EntityOf(std::nullptr_t) {}
    // The entity must belong to this context.
    explicit EntityOf(const EntityBase& entity) : EntityBase(entity) {}
    template<class Other> requires std::is_void_v<Context>
    EntityOf(const EntityOf<Other>& other) : EntityBase(other) {}

    // Returns the entity typed with a context; none when it belongs to another one.
    template<class Other> requires std::is_void_v<Context>
    EntityOf<Other> As() const {
        return IsOf(Other::Name) ? EntityOf<Other>(*this) : nullptr;
    }

    template<class T> bool Has() const { return HasKind(Kind<T>()); }

    template<class T> T& Get() const {
        static_assert(!std::is_empty_v<T>, "A flag has no data.");
        const int32_t kind = Kind<T>();
        CheckKind(kind);
        return static_cast<T*>(_block->columns[kind].components)[_row];
    }

    // Adds a component made of these field values.
    template<class T, class... A> T& Add(A&&... fields) const {
        T value(std::forward<A>(fields)...);
        return *static_cast<T*>(AddKind(Kind<T>(), ComponentClassOf<T>, &value));
    }
    // Replaces the component, or adds it when it is missing.
    template<class T, class... A> T& Replace(A&&... fields) const {
        T value(std::forward<A>(fields)...);
        return *static_cast<T*>(ReplaceKind(Kind<T>(), ComponentClassOf<T>, &value));
    }
    template<class T> void Remove() const { RemoveKind(Kind<T>()); }

    // Adds or removes a flag component.
    template<class T> void Set(bool value) const {
        static_assert(std::is_empty_v<T>, "A component with data is added or replaced.");
        SetFlag(Kind<T>(), ComponentClassOf<T>, value);
    }

private:
    template<class T> int32_t Kind() const {
        if constexpr (std::is_void_v<Context>)
            return FindKind(&ClassKey<T>);
        else
            return Context::Components::template IndexOf<T>();
    }
};

} // namespace Engine
