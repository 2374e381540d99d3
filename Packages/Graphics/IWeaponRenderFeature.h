#pragma once
#include "Render/Material.h"

namespace Kvd::Qel::Graphics {

// How the hands and the weapon are drawn: with a projection of their own, and optionally with other materials.
struct IWeaponRenderFeature {
    virtual ~IWeaponRenderFeature() = default;

    // The vertical field of view in degrees, and the clip planes in metres.
    virtual float fov() const = 0;
    virtual void fov(float value) = 0;
    virtual float near() const = 0;
    virtual void near(float value) = 0;
    virtual float far() const = 0;
    virtual void far(float value) = 0;

    // Drawn over the opaque geometry.
    virtual Handle<Material> effectMaterial() const = 0;
    virtual void effectMaterial(Handle<Material> value) = 0;
    // Replaces the weapon's own materials.
    virtual Handle<Material> regularOverrideMaterial() const = 0;
    virtual void regularOverrideMaterial(Handle<Material> value) = 0;
    // Whether transparent geometry is drawn, too, while there is an override material.
    virtual bool drawOverridenTransparents() const = 0;
    virtual void drawOverridenTransparents(bool value) = 0;

    // Maps a position between the two projections, so that a tracer starts where the player sees the muzzle.
    virtual Vector3 TransformWorldPosition(Vector3 position) const = 0;
};

} // namespace Kvd::Qel::Graphics
