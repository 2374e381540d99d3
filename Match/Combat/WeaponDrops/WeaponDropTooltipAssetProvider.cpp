#include "Combat/WeaponDrops/WeaponDropTooltipAssetProvider.h"

#include "Combat/WeaponDrops/WeaponDropData.h"
#include "Core/GameplayScopeEntry.h"
#include "Records/Armory.h"
#include "Records/Damage.h"
#include "Records/Weapons.h"
#include "Render/Sprite.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(WeaponDropTooltipAssets, FIELDS(icon, iconStroke, ammoIcon, color, elementalIcon))

static WeaponDropTooltipAssets GetTooltipAssets(const WeaponRef& weapon) {
    WeaponDropTooltipAssets assets{weapon.assetsRef->hudIcon, weapon.assetsRef->hudIconStroke, weapon.ammoRef->icon,
        ParseColorString(weapon.rarityRef->colorTooltip)};
    if (const Ref<VisualDamageTagRef> element = FindElementalVisual(weapon)) {
        assets.elementalIcon = element->icon;
        assets.weaponElementalDropPrefabPath = element->weaponDropPrefab;
    }
    return assets;
}

Async<> WeaponDropTooltipAssetProvider::PrepareAssetsAsync(CancellationToken token) {
    Map<Ref<WeaponRef>, WeaponDropTooltipAssets> prepared;
    Set<String> sprites, templates;
    for (const Ref<WeaponRef> weapon : _reference->GetAll<WeaponRef>()) {
        // Only a hero's weapons can lie on the ground.
        if (!weapon->assetsRef || !weapon->ammoRef || !weapon->rarityRef) continue;
        const WeaponDropTooltipAssets assets = GetTooltipAssets(*weapon);
        for (const String* path : {&assets.icon, &assets.iconStroke, &assets.ammoIcon, &assets.elementalIcon})
            if (!path->IsNullOrEmpty()) sprites.Add(*path);
        if (!assets.weaponElementalDropPrefabPath.IsNullOrEmpty()) templates.Add(assets.weaponElementalDropPrefabPath);
        prepared.Add(weapon, assets);
    }
    for (const String& path : sprites) co_await _assetProvider->LoadAssetAsync<Sprite>(path, token);
    for (const String& path : templates) co_await _assetProvider->LoadAssetAsync<SceneObject>(path, token);
    _assetsDict = std::move(prepared);
}

const WeaponDropTooltipAssets& WeaponDropTooltipAssetProvider::Get(Ref<WeaponRef> weapon) const {
    if (const WeaponDropTooltipAssets* assets = _assetsDict.Find(weapon)) return *assets;
    throw InvalidOperationException("There is no element for type = " + weapon->id.id);
}

static const GameplayScopeEntry weaponDropTooltipAssetsRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<WeaponDropTooltipAssetProvider>(); });

} // namespace Gameplay
