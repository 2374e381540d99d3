#include "Models/ModelMaterials.h"

#include "Models/GlowBatch.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(ModelMaterials)
static const AssetKind modelMaterialsKind{Tag<ModelMaterials>()};

static Shader& ShaderAt(const String& path) { return Application::Get().GetAssets().Get<Shader>(path); }

ModelMaterials& ModelMaterials::Get() { return Application::Get().GetAssets().Get<ModelMaterials>(nullptr); }

ModelMaterials::ModelMaterials(const String&)
    : figure(ShaderAt("Shaders/Figure")), dissolvingFigure(ShaderAt("Shaders/Figure")),
      blendedFigure(ShaderAt("Shaders/Figure")), ink(ShaderAt("Shaders/Ink")), blendedInk(ShaderAt("Shaders/Ink")),
      scenery(ShaderAt("Shaders/Scenery")), patternedScenery(ShaderAt("Shaders/Scenery")),
      glows(ShaderAt("Shaders/Glows")), _glowAtlas(GlowBatch::MakeAtlas()) {
    dissolvingFigure.keywords.Add("DISSOLVE");
    for (Material* material : {&blendedFigure, &blendedInk}) material->keywords.Add("BLEND_SHAPES");
    patternedScenery.keywords.Add("PATTERN");
    // Each pattern replaces it. Drivers compile another program for a texture of another kind.
    _plainPattern.hasMipMaps = _plainPattern.repeats = true;
    patternedScenery.values.Set("picture", Handle(&_plainPattern));
    glows.values.Set("picture", Handle(_glowAtlas.get()));
}

} // namespace Engine
