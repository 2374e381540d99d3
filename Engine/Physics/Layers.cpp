#include "Physics/Layers.h"

namespace Engine::Physics {

static constinit std::array<int32_t, 32> metLayers{};

void Meets(int32_t layer, int32_t mask) {
    metLayers.at(layer) |= mask;
    for (int32_t other = 0; other < 32; other++)
        if (mask >> other & 1) metLayers[other] |= 1 << layer;
}

int32_t MetLayers(int32_t layer) { return metLayers.at(layer); }

} // namespace Engine::Physics
