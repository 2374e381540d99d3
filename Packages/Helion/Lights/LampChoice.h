#pragma once
#include "Helion/Lights/ShadowViews.h"

namespace Kvd::Helion {

// Chooses the baked lights whose shadows matter most to a view. A shadow fades in and out as its light comes and goes.
class LampChoice {
public:
    static constexpr size_t MostLamps = 5;

    // Call it once a frame, with what casts shadows near the view.
    void Update(const CullingResults& visible, const CullingResults& casters, ObjectFilter filter);
    // Returns how present the light is in the view, from 0 to 1.
    float PresenceOf(const Light& light) const;

    // Returns those that shine on a caster, at most MostLamps.
    std::vector<const Light*> Lights() const;

private:
    struct Lamp {
        Handle<const Light> light;
        float presence;
    };

    std::vector<Lamp> _lamps;
    Vector3 _eye = {0, -1e6f, 0}; // of the last view
};

// Returns how much a light matters to a view. It looks at what is about 6 m ahead.
float WeightOf(const Light& light, const CullingResults& visible);

} // namespace Kvd::Helion
