#include "Ecs/EntityContext.h"

#include <sanitizer/asan_interface.h>

namespace Engine {

namespace {

// Blocks whose context is gone.
std::vector<EntityBlock*>& SpareBlocks() {
    static auto& blocks = *new std::vector<EntityBlock*>;
    return blocks;
}

} // namespace

String ContextInfo::Kind::FullName() const {
    std::string name;
    for (size_t i = 0; i < className.size(); i++) {
        if (className[i] == ':') i++;
        name += className[i] == ':' ? '.' : className[i];
    }
    return name;
}

String ContextInfo::Kind::Name() const {
    std::string_view name = ShortName(className);
    if (name.ends_with("Component")) name.remove_suffix(std::string_view("Component").size());
    return name;
}

EntityContextBase::EntityContextBase(ContextInfo info)
    : _all(std::make_shared<EntityGroupBase>(EntityMatcher())), _info(std::move(info)), _kinds(_info.kinds.size()) {}

EntityContextBase::~EntityContextBase() {
    _destroyed.Dispose();
    Reset();
    for (EntityBlock* block : _blocks) {
        for (size_t kind = 0; kind < _kinds.size(); kind++) {
            void* row = std::exchange(block->columns[kind].components, nullptr);
            if (!row) continue;
            ASAN_UNPOISON_MEMORY_REGION(row, _kinds[kind].type->size * EntityBlock::Size);
            _kinds[kind].type->deleteRow(row);
        }
        SpareBlocks().push_back(block);
    }
}

void EntityContextBase::Reset() {
    for (const Entity entity : EntityGroup<void>(_all)) entity.Destroy();
    _nextCreationIndex = 0;
}

EntityBase EntityContextBase::Create() {
    if (_vacant.empty()) AddBlock();
    const int32_t index = _vacant.back();
    _vacant.pop_back();
    EntityBlock& block = *_blocks[index / EntityBlock::Size];
    const int32_t row = index % EntityBlock::Size;
    block.creationIndices[row] = _nextCreationIndex++;
    const EntityBase entity(block, row);
    _all->Enter(entity);
    return entity;
}

void EntityContextBase::AddBlock() {
    std::vector<EntityBlock*>& spare = SpareBlocks();
    if (spare.empty()) spare.push_back(new EntityBlock);
    EntityBlock& block = *spare.back();
    spare.pop_back();
    block.context = this;
    block.first = _blocks.size() * EntityBlock::Size;
    _blocks.push_back(&block);
    for (int32_t row = EntityBlock::Size - 1; row >= 0; row--) _vacant.push_back(block.first + row);
}

void* EntityContextBase::Find(EntityBase entity, int32_t kind) const {
    return static_cast<char*>(entity._block->columns[kind].components) + _kinds[kind].type->size * entity._row;
}

void* EntityContextBase::Add(EntityBase entity, int32_t kind, const ComponentClass& type, void* value) {
    Kind& entry = _kinds[kind];
    EntityBlock::Column& column = entity._block->columns[kind];
    entry.type = &type;
    void* component = nullptr;
    if (type.size) {
        if (!column.components) {
            column.components = type.makeRow();
            ASAN_POISON_MEMORY_REGION(column.components, type.size * EntityBlock::Size);
        }
        if (type.makeIndex && !entry.index) entry.index = type.makeIndex();
        if (entry.index) entry.index->Add(entity, value);
        component = Find(entity, kind);
        ASAN_UNPOISON_MEMORY_REGION(component, type.size);
        type.swap(component, value);
    }
    column.owners |= uint64_t{1} << entity._row;
    entity.Kinds().Add(kind);
    for (EntityGroupBase* group : entry.groups) group->Update(entity);
    return component;
}

void* EntityContextBase::Replace(EntityBase entity, int32_t kind, void* value) {
    Kind& entry = _kinds[kind];
    void* component = Find(entity, kind);
    if (entry.index) entry.index->Replace(entity, component, value);
    entry.type->swap(component, value);
    for (EntityGroupBase* group : entry.groups) group->Renew(entity);
    return component;
}

void EntityContextBase::Remove(EntityBase entity, int32_t kind) {
    Kind& entry = _kinds[kind];
    if (entry.index) entry.index->Remove(entity, Find(entity, kind));
    entity._block->columns[kind].owners &= ~(uint64_t{1} << entity._row);
    entity.Kinds().Remove(kind);
    for (EntityGroupBase* group : entry.groups) group->Update(entity);
    Clear(entity, kind);
}

void EntityContextBase::Clear(EntityBase entity, int32_t kind) {
    if (!_kinds[kind].type->size) return;
    void* component = Find(entity, kind);
    _kinds[kind].type->clear(component);
    // A new component may be there by now. Otherwise the address sanitizer finds code that still uses this one.
    if (!entity.Kinds().Has(kind)) ASAN_POISON_MEMORY_REGION(component, _kinds[kind].type->size);
}

void EntityContextBase::Destroy(EntityBase entity) {
    const ComponentSet kinds = std::exchange(entity.Kinds(), {});
    entity._block->generations[entity._row]++;
    kinds.ForEach([&](int32_t kind) {
        Kind& entry = _kinds[kind];
        if (entry.index) entry.index->Remove(entity, Find(entity, kind));
        entity._block->columns[kind].owners &= ~(uint64_t{1} << entity._row);
        for (EntityGroupBase* group : entry.groups) group->Update(entity);
    });
    _all->Leave(entity);
    // Destroying what the components held may run any code, which must find the entity gone.
    kinds.ForEach([&](int32_t kind) { Clear(entity, kind); });
    _vacant.push_back(entity.Index());
    _destroyed.OnNext(Entity(entity));
}

const std::shared_ptr<EntityGroupBase>& EntityContextBase::GroupOf(const EntityMatcher& matcher) {
    if (const std::shared_ptr<EntityGroupBase>* known = _groups.Find(matcher)) return *known;
    const auto& group = _groups.Add(matcher, std::make_shared<EntityGroupBase>(matcher));
    for (size_t kind = 0; kind < _kinds.size(); kind++)
        if (matcher.Names(kind)) _kinds[kind].groups.push_back(group.get());
    for (const Entity entity : EntityGroup<void>(_all)) group->Update(entity);
    return group;
}

EntityGroupBase& EntityContextBase::GroupOf(int32_t kind) {
    EntityGroupBase*& owners = _kinds[kind].owners;
    if (!owners) {
        EntityMatcher matcher;
        matcher.all.Add(kind);
        owners = GroupOf(matcher).get();
    }
    return *owners;
}

void EntityContextBase::ThrowUniqueExists(int32_t kind) const {
    const String name = _info.kinds[kind].Name();
    std::string lowered(name);
    lowered[0] = std::tolower(lowered[0]);
    throw EntityException("Could not set " + name + "!\n" + _info.name + " already has an entity with " +
                              _info.kinds[kind].FullName() + "!",
        "You should check if the context already has a " + lowered + "Entity before setting it or use context.Replace" +
            name + "().");
}

void EntityContextBase::ThrowUniqueMissing(int32_t kind) const {
    throw EntityException(
        _info.name + " has no entity with " + _info.kinds[kind].Name() + ".", "Ask first whether the context has it.");
}

} // namespace Engine
