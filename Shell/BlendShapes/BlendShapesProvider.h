#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"
#include "Reference/Reference.h"

namespace Engine {
class Figure;
class SkinnedMeshRenderer;
} // namespace Engine

namespace Kvd::Features::Gameplay::BlendShapes::Runtime {

// Finds the weights by which the meshes of an item of equipment fit a hero. It is a service of the meta scope.
class BlendShapesProvider {
public:
    // Throws when two records are for the same hero and item.
    explicit BlendShapesProvider(std::shared_ptr<IReference> reference);

    // Returns the weights by the name of their shape, or nullptr.
    const Map<String, float>* GetBlendShapesFor(Ref<HeroRef> hero, Ref<EquipmentItemRef> equipment) const;

private:
    Map<Ref<HeroRef>, Map<Ref<EquipmentItemRef>, Ref<BlendShapeWeightsRef>>> _weights;
};

struct BlendShapeWeights {
    // Skips the names that a mesh lacks. Without weights it does nothing.
    static void Apply(const Map<String, float>* weights, std::span<SkinnedMeshRenderer* const> renderers);
    static void Apply(const Map<String, float>* weights, std::span<Figure* const> figures);
};

} // namespace Kvd::Features::Gameplay::BlendShapes::Runtime
