#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"

namespace Kvd::Features::Gameplay::BlendShapes::Meta::Reference {

// Shapes a hero's body so that a piece of equipment fits.
struct BlendShapeWeightsRef : EntityRef {
    Ref<EquipmentItemRef> equipment;
    Ref<HeroRef> hero;
    Map<String, float> weights; // by the name of the shape
};

} // namespace Kvd::Features::Gameplay::BlendShapes::Meta::Reference

namespace Portable::Reference::Gameplay {

// Not used by the game.
struct VFXPath {
    // Path of the effect's asset; {0} stands for the stored name of the effect.
    static constexpr std::string_view pathX = "Assets/Content/BuildAssets/VFXs/{0}.prefab";
};

// An effect that looks different on small, common and large characters.
struct SizeDependablePresentationRef : EntityRef {
    String justAppliedPrefabCommon; // shown at the moment when the effect begins
    String justAppliedPrefabLarge;
    String justAppliedPrefabSmall;
    String prefabCommon;
    String prefabLarge;
    String prefabSmall;
    bool showJustAppliedVfx = false;
};

// Gives a character another material, such as when he is invisible.
struct MaterialReplacementRef : EntityRef {
    bool isRegular = false;
    String materialName;
};

} // namespace Portable::Reference::Gameplay

namespace Kvd::Features::Gameplay::Telegraphing::Meta::Reference {

enum class TelegraphZoneType : int32_t { Default, Circle, Sector };

// A mark on the ground that warns of an attack.
struct TelegraphZoneRef : EntityRef {
    String prefabPath;
    TelegraphZoneType type{};
};

} // namespace Kvd::Features::Gameplay::Telegraphing::Meta::Reference
