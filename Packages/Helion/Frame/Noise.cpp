#include "Helion/Frame/Noise.h"

#include "Diagnostics/Log.h"
#include "Types/Random.h"

namespace Kvd::Helion {

// From 0 to 1, clustered around one half.
static float GetGauss() {
    const float value = Random::Value();
    return 0.5f + value * value / (Random::Value() > 0.5f ? 2 : -2);
}

Noise::Noise(Handle<Texture> blueNoiseTexture) : _blueNoiseTexture(blueNoiseTexture) {
    if (!blueNoiseTexture) throw ArgumentException("Blue noise texture must be assigned", "blueNoiseTexture");
    if (blueNoiseTexture->width != blueNoiseTexture->height)
        throw ArgumentException("Blue noise texture must be squared", "blueNoiseTexture");
}

Texture* Noise::Generated(std::unique_ptr<Texture>& texture, const char* name, float (*draw)()) const {
    if (texture) return texture.get();
    const int32_t side = _blueNoiseTexture->width;
    std::vector<uint8_t> pixels(size_t(side) * side * 4);
    std::ranges::generate(pixels, [&] { return std::lround(draw() * 255); });
    texture = std::make_unique<Texture>(name, side, side);
    texture->isSmooth = false;
    texture->repeats = true;
    texture->Write(0, 0, side, side, pixels);
    return texture.get();
}

void Noise::SetupNoiseTextures(RenderContext& context, NoiseType type) {
    const auto bind = [&](Handle<Texture> texture) { context.SetGlobal("_noiseTexture", texture); };
    switch (type) {
    case NoiseType::White: return bind(Generated(_whiteNoiseTexture, "WhiteNoise", Random::Value));
    case NoiseType::Gauss: return bind(Generated(_gaussNoiseTexture, "GaussNoise", GetGauss));
    case NoiseType::Blue: return bind(_blueNoiseTexture);
    }
    LOG(Error, "Unknown type of noise");
}

void Noise::SetupNoiseParams(RenderContext& context, Vector2 size) {
    const Vector2 repeats = size / _blueNoiseTexture->width;
    std::uniform_real_distribution<float> offset(-1, 1);
    context.SetGlobal("_noiseParams", Vector4{repeats.x, repeats.y, offset(_random), offset(_random)});
}

} // namespace Kvd::Helion
