#include "Core/Views/ShieldAssetsProvider.h"

#include "Core/GameplayScopeEntry.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/GameConfig.h"
#include "Records/Presentation.h"
#include "Render/Sprite.h"
#include "Utils/Scene/ColorExt.h"

namespace Kvd::Features::Gameplay::Elemental::Runtime {

static Color ParseShieldColor(Ref<ColorRef> record, const VisualDamageTagRef& visual) {
    const Color color = ColorExt::FromString(record->codeHex);
    if (color == Color{0, 0, 0, 0})
        throw FormatException(
            "Cannot parse color '" + record->codeHex + "' from VisualDamageTagRef.id = " + visual.id.id);
    return color;
}

void ShieldAssetsProvider::PrepareAssets() {
    if (_uiAssetsDict != nullptr) return;
    Map<Ref<ElementalDamageTagRef>, ElementalShieldAssets> prepared;
    for (const Ref<ElementalDamageTagRef> tag : _reference->GetAll<ElementalDamageTagRef>()) {
        const VisualDamageTagRef& visual = *tag->visualRef;
        prepared.Add(
            tag, {_assetProvider->LoadAsset<Sprite>(visual.blackOutlineIcon), ParseShieldColor(visual.colorRef, visual),
                     ParseShieldColor(visual.echoColorRef, visual)});
    }
    _uiAssetsDict = std::move(prepared);
}

const ElementalShieldAssets& ShieldAssetsProvider::GetUIAssets(Ref<ElementalDamageTagRef> tag) {
    PrepareAssets();
    if (const ElementalShieldAssets* assets = _uiAssetsDict.Find(tag)) return *assets;
    throw InvalidOperationException("There is no element for type = " + tag->id.id);
}

Ref<ElementalShieldVisualRef> ShieldAssetsProvider::GetVisualRef(
    BotType botType, Ref<ElementalDamageTagRef> tag) const {
    // Of several the first counts: an error would keep players out of rooms.
    for (const BotType wanted : {botType, BotType::None})
        for (const Ref<BotElementalShieldRef> entry : _reference->GetAll<BotElementalShieldRef>())
            if (entry->botType == wanted && entry->elementalDamageTagRef == tag) return entry->elementalShieldVisualRef;
    throw InvalidOperationException("Cannot find ElementalShieldVisualRef for elemental = " + tag->id.id);
}

static const ::Gameplay::GameplayScopeEntry shieldAssetsRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<ShieldAssetsProvider>(); });

} // namespace Kvd::Features::Gameplay::Elemental::Runtime
