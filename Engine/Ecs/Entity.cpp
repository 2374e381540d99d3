#include "Ecs/EntityContext.h"

namespace Engine {

void EntityBase::Destroy() const {
    Check();
    _block->context->Destroy(*this);
}

bool EntityBase::IsOf(std::string_view contextName) const {
    return *this && _block->context->Info().name == contextName;
}

int32_t EntityBase::FindKind(const char* classKey) const {
    if (!*this) return -1;
    const auto& kinds = _block->context->Info().kinds;
    const auto found = std::ranges::find(kinds, classKey, &ContextInfo::Kind::classKey);
    return found == kinds.end() ? -1 : found - kinds.begin();
}

void* EntityBase::AddKind(int32_t kind, const ComponentClass& type, void* value) const {
    Check();
    const ContextInfo& info = _block->context->Info();
    if (kind < 0)
        throw EntityException("An entity of " + info.name + " can't have this component.", "Add it to the list.");
    if (HasKind(kind))
        throw EntityException("An entity of " + info.name + " already has " + info.kinds[kind].Name() + ".",
            "Replace it, or ask first whether the entity has it.");
    return _block->context->Add(*this, kind, type, value);
}

void* EntityBase::ReplaceKind(int32_t kind, const ComponentClass& type, void* value) const {
    if (!HasKind(kind)) return AddKind(kind, type, value);
    return _block->context->Replace(*this, kind, value);
}

void EntityBase::RemoveKind(int32_t kind) const {
    CheckKind(kind);
    _block->context->Remove(*this, kind);
}

void EntityBase::ThrowGone() {
    throw EntityException("The entity is not there, or has been destroyed.", "Ask first whether there is one.");
}

void EntityBase::ThrowMissing(EntityBase entity, int32_t kind) {
    entity.Check();
    const ContextInfo& info = entity._block->context->Info();
    throw EntityException(
        "An entity of " + info.name + " has no " + (kind < 0 ? "such component" : info.kinds[kind].Name()) + ".",
        "Ask first whether the entity has it.");
}

} // namespace Engine
