#include "Screens/Lobby/EquipmentsHelper.h"

#include "Diagnostics/Log.h"
#include "Models/Figure.h"
#include "Render/SkinnedMeshRenderer.h"
#include "Render/Texture.h"
#include "Scene/Instantiate.h"
#include "Shell/BlendShapes/BlendShapesProvider.h"
#include "Types/Describe.h"

DESCRIBE(HeroEquipment, BASE(Component) FIELDS(_tattooTextureName, _tattooRenderers))

void HeroEquipment::Awake() {
    const auto hasTattoo = [this](const Handle<Material>& material) {
        return material->values.Contains(_tattooTextureName);
    };
    for (const Handle<Renderer>& renderer : _tattooRenderers) {
        if (!renderer) throw InvalidOperationException("tattooRenderer is null");
        const String& name = renderer->Object().name;
        if (renderer->materials.IsEmpty())
            throw InvalidOperationException(Format("There are no materials on renderer \"{0}\"", name));
        if (std::ranges::none_of(renderer->materials, hasTattoo))
            throw InvalidOperationException(
                Format("There are no materials with texture \"{0}\" on renderer \"{1}\"", _tattooTextureName, name));
    }
}

// Materials are shared between heroes, so the texture overrides theirs on each renderer.
void HeroEquipment::SetTattooTexture(const Handle<Texture>& texture) const {
    for (const Handle<Renderer>& renderer : _tattooRenderers)
        if (texture)
            renderer->values.Set(_tattooTextureName, texture);
        else
            renderer->values.Remove(_tattooTextureName);
}

namespace Kvd::LandingScreen::EquipmentsHelper {

constexpr std::string_view PieceEnding = ".prefab";

template<class T> static Handle<T> LoadOrThrow(Mvvm::IAssetProvider& assets, const String& path) {
    if (const Handle<T> asset = assets.Load<T>(path)) return asset;
    throw KeyNotFoundException("Asset not found: " + path);
}

// Lets a piece follow the bones of the hero. Bones of its own, such as those of a cape, hang on his, and are added to
// the list.
static void Join(Figure& piece, const Figure& hero, std::vector<Handle<SceneObject>>& ownBones) {
    for (Handle<SceneObject>& bone : piece.objects) {
        SceneObject *same = hero.Find(bone->name), *above = bone->Parent() ? hero.Find(bone->Parent()->name) : nullptr;
        if (same) {
            bone = same;
        } else if (above) {
            bone->SetParent(above, false);
            ownBones.push_back(bone);
        }
    }
}

static Disposable AttachPiece(SceneObject& hero, const SceneObject& prefab, const EquipmentInfo& info) {
    SceneObject& piece = Instantiate(prefab, &hero);
    std::vector<Handle<SceneObject>> parts = {&piece};
    const std::vector<Figure*> figures = piece.GetComponentsInChildren<Figure>(true);
    if (const Figure* skeleton = hero.GetComponent<Figure>())
        for (Figure* figure : figures) Join(*figure, *skeleton, parts);
    using Features::Gameplay::BlendShapes::Runtime::BlendShapeWeights;
    BlendShapeWeights::Apply(&info.blendShapeWeights, figures);
    BlendShapeWeights::Apply(&info.blendShapeWeights, piece.GetComponentsInChildren<SkinnedMeshRenderer>(true));
    return Disposable([parts = std::move(parts)] {
        for (const Handle<SceneObject>& part : parts)
            if (part) part->Destroy();
    });
}

static Disposable AttachTattoo(const SceneObject& hero, const Handle<Texture>& texture) {
    const Handle<HeroEquipment> equipment = hero.GetComponent<HeroEquipment>();
    if (!equipment) throw InvalidOperationException("Hero " + hero.name + " do not have HeroEquipment component");
    equipment->SetTattooTexture(texture);
    return Disposable([equipment] {
        if (equipment) equipment->SetTattooTexture({});
    });
}

Disposable LoadAndAttachEquipment(SceneObject& hero, const EquipmentInfo& info, Mvvm::IAssetProvider& assets) {
    try {
        if (!info.path.EndsWith(PieceEnding)) return AttachTattoo(hero, LoadOrThrow<Texture>(assets, info.path));
        const String path = info.path.Substring(0, info.path.Length() - PieceEnding.size());
        return AttachPiece(hero, *LoadOrThrow<SceneObject>(assets, path), info);
    } catch (...) {
        LOG_AS(AppLogger, Error, Format("Can't attach {0}: {1}", info.path, ErrorText(std::current_exception())));
        throw;
    }
}

} // namespace Kvd::LandingScreen::EquipmentsHelper
