#include "Shell/BlendShapes/BlendShapesProvider.h"

#include "Models/Figure.h"
#include "Records/Presentation.h"
#include "Render/SkinnedMeshRenderer.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Features::Gameplay::BlendShapes::Runtime {

BlendShapesProvider::BlendShapesProvider(std::shared_ptr<IReference> reference) {
    for (const Ref<BlendShapeWeightsRef> record : reference->GetAll<BlendShapeWeightsRef>())
        _weights.GetOrAdd(record->hero).Add(record->equipment, record);
}

const Map<String, float>* BlendShapesProvider::GetBlendShapesFor(
    Ref<HeroRef> hero, Ref<EquipmentItemRef> equipment) const {
    const auto* ofHero = _weights.Find(hero);
    const auto* record = ofHero ? ofHero->Find(equipment) : nullptr;
    return record ? &(*record)->weights : nullptr;
}

void BlendShapeWeights::Apply(const Map<String, float>* weights, std::span<SkinnedMeshRenderer* const> renderers) {
    if (!weights) return;
    for (SkinnedMeshRenderer* renderer : renderers)
        for (const auto& [name, weight] : *weights)
            if (renderer->mesh && renderer->mesh->Skin().blendShapes.contains(std::string(name.View())))
                renderer->blendShapeWeights.Set(name, weight);
}

void BlendShapeWeights::Apply(const Map<String, float>* weights, std::span<Figure* const> figures) {
    if (!weights) return;
    for (Figure* figure : figures)
        for (const auto& [name, weight] : *weights)
            if (figure->model && std::ranges::count(figure->model->data.blendShapes, name))
                figure->blendShapeWeights.Set(name, weight);
}

static const MetaScopeEntry blendShapesRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<BlendShapesProvider>(); });

} // namespace Kvd::Features::Gameplay::BlendShapes::Runtime
