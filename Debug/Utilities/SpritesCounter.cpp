#include "Utilities/SpritesCounter.h"

#include "Diagnostics/Log.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Roomfall {

DESCRIBE(SpritesCounter::Alignment, VALUES(AlignLeft, AlignCenter, AlignRight))
DESCRIBE(SpritesCounter, BASE(BaseCustomMeshRenderer) FIELDS(digits, scale, spacing) PROPERTIES(count, alignment))

Texture* SpritesCounter::mainTexture() const { return FindDigit(0) ? FindDigit(0)->texture.Get() : nullptr; }

void SpritesCounter::Awake() {
    BaseCustomMeshRenderer::Awake();
    for (int32_t i = 0; i + 1 < digits.Count(); i++) {
        if (!digits[i] || !digits[i + 1]) {
            LOG_AS(AppLogger, Error, "{0} digit {1} is set to null", Object().name, digits[i] ? i + 1 : i);
        } else if (digits[i]->texture != digits[i + 1]->texture) {
            LOG_AS(AppLogger, Warn, "{0} digits not packed or packed to different atlases", Object().name);
            return;
        }
    }
}

// The digits are laid from right to left, ending at x = 0, and then shifted.
void SpritesCounter::FillMesh(MeshData& mesh) {
    float offset = 0;
    int32_t rest = _count;
    do {
        if (const Sprite* sprite = FindDigit(rest % 10)) {
            const float width = sprite->rect.width / sprite->pixelsPerUnit * scale;
            const size_t first = mesh.vertices.size();
            sprite->AddTo(mesh, {255, 255, 255});
            for (Vertex& vertex : std::span(mesh.vertices).subspan(first))
                vertex.position = vertex.position * scale + Vector3{offset - width / 2, 0, 0};
            offset -= width;
        }
        offset -= spacing;
    } while (rest /= 10);
    const float shift = _alignment == Alignment::AlignLeft     ? -offset
                        : _alignment == Alignment::AlignCenter ? -offset / 2
                                                               : 0;
    for (Vertex& vertex : mesh.vertices) vertex.position.x += shift;
}

} // namespace Roomfall
