#pragma once

namespace Engine {

// How much work the renderer may spend on polish. The game's quality presets write it; it applies from the next frame.
struct RenderQuality {
    static constexpr int32_t MostLights = 8;

    int32_t lightCount = 2; // lights that are computed in every frame, the most important ones first
    bool hasPixelLights = false;

    // Figures are ranked by their size on screen: so many have near detail, at least middle detail, and ink.
    int32_t nearFigures = 6, middleFigures = 20, inkedFigures = 20;
    float nearSceneryDistance = 18; // in metres; scenery beyond it has less detail

    static RenderQuality& Current() {
        static RenderQuality current;
        return current;
    }
};

} // namespace Engine
