#pragma once
#include "Helion/Frame/RenderContext.h"

#include <random>

namespace Kvd::Helion {

enum class NoiseType : int32_t { White, Gauss, Blue };

// Gives shaders screen-space noise: a square texture, and how it is tiled.
class Noise {
public:
    // Throws an ArgumentException if the texture is missing or not square.
    explicit Noise(Handle<Texture> blueNoiseTexture);

    // Binds it as "_noiseTexture". White and Gauss noise are generated on first use.
    void SetupNoiseTextures(RenderContext& context, NoiseType type);
    // Sets "_noiseParams": the repeats across a target of this size, and a random offset.
    void SetupNoiseParams(RenderContext& context, Vector2 size);

private:
    Texture* Generated(std::unique_ptr<Texture>& texture, const char* name, float (*draw)()) const;

    const Handle<Texture> _blueNoiseTexture;
    std::minstd_rand _random; // of its own: a run must not depend on how it is drawn
    std::unique_ptr<Texture> _whiteNoiseTexture, _gaussNoiseTexture;
};

} // namespace Kvd::Helion
