#pragma once
#include "Ui/Graphic.h"

namespace Jub::RxMvvm {

// Catches pointers in its rectangle, and is never seen. Not used by the game.
class NullGraphic final : public Graphic {
    void BuildMesh(GraphicMesh&) override {}
};
DESCRIBED(NullGraphic)

} // namespace Jub::RxMvvm
