#pragma once
#include "Types/Any.h"
#include "Types/Map.h"

namespace Engine {

// The named, typed variables that the nodes of a behaviour tree share.
struct Blackboard {
    Map<String, Any> variables;
    Blackboard* parent = nullptr;

    // Returns the first variable of this name, here or in a parent, or nullptr. One of another type is passed over.
    Any* TryFindVariable(const String& name, const Type* ofType = nullptr) {
        Any* found = variables.Find(name);
        if (found && (!ofType || (!found->IsNull() && &found->GetType() == ofType))) return found;
        return parent ? parent->TryFindVariable(name, ofType) : nullptr;
    }
};

} // namespace Engine
