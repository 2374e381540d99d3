#include "Render/PostProcessVolume.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(PostProcessVolume, BASE(Component) FIELDS(weight, saturation, filter))

static std::vector<const PostProcessVolume*> activeVolumes;

Vector4 PostProcessVolume::Blend() {
    Vector4 all{1, 1, 1, 1};
    for (const PostProcessVolume* volume : activeVolumes) {
        const auto weighted = [&](float value) { return std::lerp(1.f, value, std::clamp(volume->weight, 0.f, 1.f)); };
        all = {all.x * weighted(volume->filter.r), all.y * weighted(volume->filter.g),
            all.z * weighted(volume->filter.b), all.w * weighted(volume->saturation)};
    }
    return all;
}

void PostProcessVolume::OnEnable() { activeVolumes.push_back(this); }
void PostProcessVolume::OnDisable() { std::erase(activeVolumes, this); }

} // namespace Engine
