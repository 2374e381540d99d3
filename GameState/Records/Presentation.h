#pragma once
#include "Records/Forward.h"

namespace Kvd::Features::Gameplay::BlendShapes::Meta::Reference {

struct BlendShapeWeightsRef : EntityRef {
    Ref<EquipmentItemRef> equipment;
    Ref<HeroRef> hero;
    Map<String, float> weights;
};

} // namespace Kvd::Features::Gameplay::BlendShapes::Meta::Reference

namespace Portable::Reference::Gameplay {

struct SizeDependablePresentationRef : EntityRef {
    String justAppliedPrefabCommon;
    String justAppliedPrefabLarge;
    String justAppliedPrefabSmall;
    String prefabCommon;
    String prefabLarge;
    String prefabSmall;
    bool showJustAppliedVfx = false;
};

struct MaterialReplacementRef : EntityRef {
    bool isRegular = false;
    String materialName;
};

} // namespace Portable::Reference::Gameplay

namespace Kvd::Features::Gameplay::Telegraphing::Meta::Reference {

enum class TelegraphZoneType : int32_t { Default, Circle, Sector };

struct TelegraphZoneRef : EntityRef {
    String prefabPath;
    TelegraphZoneType type{};
};

} // namespace Kvd::Features::Gameplay::Telegraphing::Meta::Reference
