#pragma once

namespace Common {

// The layers of scene objects: their names, in order of their numbers.
constexpr std::string_view LayerNames[] = {"Default", "Background", "Drop", "Player", "Character", "UI",
    "PlayerIntangible", "PlayerScope", "Projectile", "ProjectileCollider", "MovementBan", "Ragdoll", "MoveCollider",
    "ShootCollider", "MoveShootCollider", "BodyParts", "AimHelper", "HitableObject", "Outline", "ShadowCaster",
    "RenderToTexture", "ModelRenderer", "Ignore Raycast"};

// Returns the number of a layer by its name; -1 when there is none.
constexpr int32_t FindLayer(std::string_view name) {
    const auto* found = std::ranges::find(LayerNames, name);
    return found == std::end(LayerNames) ? -1 : static_cast<int32_t>(found - std::begin(LayerNames));
}

// Layers, and masks with a bit for each layer.
struct LayerConsts {
    static constexpr const char* DefaultTag = "Untagged";

    static constexpr int32_t DefaultLayer = 0, DropLayer = FindLayer("Drop"), UILayer = FindLayer("UI"),
                             PlayerLayer = FindLayer("Player"), CharacterLayer = FindLayer("Character"),
                             PlayerIntangibleLayer = FindLayer("PlayerIntangible"),
                             ScopeLayer = FindLayer("PlayerScope"), ProjectileLayer = FindLayer("Projectile"),
                             ProjectileColliderLayer = FindLayer("ProjectileCollider"),
                             MovementBanLayer = FindLayer("MovementBan"), RagdollLayer = FindLayer("Ragdoll"),
                             MoveColliderLayer = FindLayer("MoveCollider"),
                             ShootColliderLayer = FindLayer("ShootCollider"),
                             MoveShootColliderLayer = FindLayer("MoveShootCollider"),
                             BodyPartsLayer = FindLayer("BodyParts"), AimHelperLayer = FindLayer("AimHelper"),
                             HitableObjectLayer = FindLayer("HitableObject"), OutilineLayer = FindLayer("Outline"),
                             ShadowCasterLayer = FindLayer("ShadowCaster"),
                             RenderToTextureLayer = FindLayer("RenderToTexture"),
                             IgnoreRaycastLayer = FindLayer("Ignore Raycast");

    static constexpr int32_t DefaultMask = 1, BackgroundMask = 1 << FindLayer("Background"), UIMask = 1 << UILayer,
                             PlayerMask = 1 << PlayerLayer, CharacterMask = 1 << CharacterLayer,
                             PlayerIntangibleMask = 1 << PlayerIntangibleLayer, ScopeMask = 1 << ScopeLayer,
                             ProjectileMask = 1 << ProjectileLayer,
                             ProjectileColliderMask = 1 << ProjectileColliderLayer,
                             MovementBanMask = 1 << MovementBanLayer, RagdollMask = 1 << RagdollLayer,
                             MoveColliderMask = 1 << MoveColliderLayer, ShootColliderMask = 1 << ShootColliderLayer,
                             MoveShootColliderMask = 1 << MoveShootColliderLayer, BodyPartsMask = 1 << BodyPartsLayer,
                             AimHelperMask = 1 << AimHelperLayer, HitableObjectMask = 1 << HitableObjectLayer,
                             OutilineMask = 1 << OutilineLayer, ShadowCasterMask = 1 << ShadowCasterLayer,
                             RenderToTextureMask = 1 << RenderToTextureLayer,
                             IgnoreRaycastMask = 1 << IgnoreRaycastLayer;

    static constexpr int32_t HitableMask = BodyPartsMask | HitableObjectMask;
    static constexpr int32_t ShootMask = ShootColliderMask | MoveShootColliderMask;
    static constexpr int32_t WeaponShootMask = HitableMask | ShootMask;
    static constexpr int32_t MoveMask = MoveShootColliderMask | MoveColliderMask;
    static constexpr int32_t ExplosionObstacleMask = ShootMask | MoveColliderMask | DefaultMask;
};

} // namespace Common
