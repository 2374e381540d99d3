#pragma once
#include "Ui/Graphic.h"

namespace Kvd::UiExt {

// Reveals the label of its object character by character, as an animation drives its progress from 0 to 1.
class TypeTextAnimation final : public Component, public IMeshEffect {
public:
    float progress() const { return _progress; }
    void progress(float value) {
        if (std::exchange(_progress, value) != value && IsActive()) MarkLabel();
    }

private:
    void OnEnable() override { MarkLabel(); }
    void OnDisable() override { MarkLabel(); }
    void MarkLabel() const;
    void ModifyMesh(GraphicMesh& mesh) override;

    float _progress = 1;
};
DESCRIBED(TypeTextAnimation)

} // namespace Kvd::UiExt
