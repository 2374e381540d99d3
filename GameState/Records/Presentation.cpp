#include "Records/Presentation.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::BlendShapes::Meta::Reference {

DESCRIBE(BlendShapeWeightsRef, BASE(EntityRef) FIELDS(equipment, hero, weights))

} // namespace Kvd::Features::Gameplay::BlendShapes::Meta::Reference

namespace Portable::Reference::Gameplay {

DESCRIBE(SizeDependablePresentationRef,
    BASE(EntityRef) FIELDS(justAppliedPrefabCommon, justAppliedPrefabLarge, justAppliedPrefabSmall, prefabCommon,
        prefabLarge, prefabSmall, showJustAppliedVfx))
DESCRIBE(MaterialReplacementRef, BASE(EntityRef) FIELDS(isRegular, materialName))

} // namespace Portable::Reference::Gameplay

namespace Kvd::Features::Gameplay::Telegraphing::Meta::Reference {

DESCRIBE(TelegraphZoneType, VALUES(Default, Circle, Sector))

DESCRIBE(TelegraphZoneRef, BASE(EntityRef) FIELDS(prefabPath, type))

} // namespace Kvd::Features::Gameplay::Telegraphing::Meta::Reference
