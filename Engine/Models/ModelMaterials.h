#pragma once
#include "Render/Material.h"

namespace Engine {

// The materials that all models share.
class ModelMaterials final : public EngineObject {
public:
    static ModelMaterials& Get();

    // The application keeps them as an asset, whose path has no meaning.
    explicit ModelMaterials(const String& = nullptr);

    Material figure, dissolvingFigure, blendedFigure, ink, blendedInk, scenery, patternedScenery, glows;

private:
    std::unique_ptr<Texture> _glowAtlas;
    Texture _plainPattern{"Plain pattern", Picture{2, 2, std::vector<uint8_t>(16, 255)}};
};
DESCRIBED(ModelMaterials)

} // namespace Engine
