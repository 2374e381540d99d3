#pragma once
#include "Render/Sprite.h"
#include "Utils/Rendering/BaseCustomMeshRenderer.h"

namespace Roomfall {

// Draws a number in the world with a sprite for each digit. All sprites must lie in one texture. Not used by the game.
class SpritesCounter final : public BaseCustomMeshRenderer {
public:
    enum class Alignment : int32_t { AlignLeft, AlignCenter, AlignRight };

    int32_t count() const { return _count; }
    void count(int32_t value) { Change(_count, std::max(value, 0)); }
    Alignment alignment() const { return _alignment; }
    void alignment(Alignment value) { Change(_alignment, value); }
    Texture* mainTexture() const override;

    List<Handle<Sprite>> digits; // from 0 to 9
    float scale = 1, spacing = 0;

private:
    void Awake() override;
    void FillMesh(MeshData& mesh) override;
    const Sprite* FindDigit(int32_t digit) const { return digit < digits.Count() ? digits[digit].Get() : nullptr; }

    int32_t _count = 0;
    Alignment _alignment{};
};
DESCRIBED(SpritesCounter)
DESCRIBED(SpritesCounter::Alignment)

} // namespace Roomfall
