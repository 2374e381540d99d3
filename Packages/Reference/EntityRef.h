#pragma once
#include "Reference/TextIds.h"
#include "Types/Type.h"

namespace Kvd::Reference {

// What every record of static data is. Its members are filled when the data is loaded; from then on it never changes,
// and links to it (Ref) hold for as long as the data does.
struct EntityRef {
    EntityRefId id;

    EntityRef() = default;
    EntityRef(const EntityRef&) = delete;
    EntityRef& operator=(const EntityRef&) = delete;
    virtual ~EntityRef() = default;

    // Derives what is not stored. Called once, when all records are filled; an error ends the loading.
    virtual void CacheReference() {}
};
DESCRIBED(EntityRef)

// "hero_scout(Kvd.Heroes.Reference.HeroRef)"
String ToText(const EntityRef& record);

} // namespace Kvd::Reference

using Kvd::Reference::EntityRef;
