#pragma once
#include "Helion/Frame/RTCache.h"
#include "Helion/Lights/ShadowViews.h"

namespace Kvd::Helion {

// The shadows of all static casters from one directional light. It is drawn once, and kept until it is reset.
class StaticShadowMap {
public:
    explicit StaticShadowMap(int32_t size) : _size(size) {}

    // Fits the view around the casters. Does nothing once that has succeeded, or while there are none.
    void CalcData(const Light& light);
    void Render(RenderContext& context);
    void Reset() {
        _view.reset();
        _hasRender = false;
    }

private:
    const int32_t _size;
    std::optional<ShadowView> _view;
    bool _hasRender = false;
    RTData _staticShadowRT;
};

} // namespace Kvd::Helion
