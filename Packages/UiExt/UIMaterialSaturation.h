#pragma once
#include "Ui/Graphic.h"

namespace Kvd::UiExt {

// The shader value: 0 is grey, 1 the own colours.
inline constexpr const char* SaturationProperty = "_Saturation";
// Returns a copy of the graphic's material, or of the default one, that has this value; nullptr if its shader can't.
std::unique_ptr<Material> MakeSaturationMaterial(const Graphic& graphic);

// Drains the colours of the graphic of its object, while it is active. Not used by the game.
class UIMaterialSaturation final : public Component, public IUpdate {
public:
    float _saturation = 0;

private:
    void Update() override;
    void OnDisable() override;
    void Fail(const char* missing);

    std::unique_ptr<Material> _mtr;
    Handle<Material> _sourceMtr;
};
DESCRIBED(UIMaterialSaturation)

} // namespace Kvd::UiExt
