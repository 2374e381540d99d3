#pragma once
#include "Models/ModelData.h"
#include "Render/CullingResults.h"

namespace Engine {

// The soft light around something that glows, in world space.
struct Halo {
    Vector3 position, color;
    float radius = 0;

    static Halo Of(const ModelData::Piece& piece, const Matrix& modelToWorld, const Palette& palette);
};

// Moonlight from a window to the floor, in world space.
struct Beam {
    Vector3 start, axis;
    Vector3 halfWidth; // along the window
    float height = 0;  // of the window
    Vector3 color;
    float dust = 1;           // how much of the light the air shows
    bool needsVolume = false; // only pipelines that draw it as a volume show it
    bool fillsAir = true;     // in these pipelines

    static Beam Of(const ModelData::Piece& piece, const Matrix& modelToWorld, const Palette& palette);
};

// All halos, beams and blob shadows of a view, in one draw call for each layer.
class GlowBatch final : public RenderBatch {
public:
    void AddHalo(const CullingResults& view, int32_t layer, const Halo& halo);
    // A smear where a polished floor at this height would mirror the halo.
    void AddReflection(const CullingResults& view, int32_t layer, const Halo& halo, float floor);
    void AddBeam(const CullingResults& view, int32_t layer, const Beam& beam);
    // A spot of light on a surface, which has these half axes.
    void AddFleck(int32_t layer, Vector3 center, Vector3 along, Vector3 across, Vector3 color);
    // A small star.
    void AddSpark(const CullingResults& view, int32_t layer, Vector3 center, Vector3 color);
    void AddShadow(int32_t layer, Vector3 position, float radius, float opacity);

    void Finish(CullingResults& results) override;

    // The pictures of all these, side by side.
    static std::unique_ptr<Texture> MakeAtlas();

private:
    enum class Cell { Glow, Disc, Panes, Shaft, Count };
    struct Layer {
        MeshData data;
        Mesh mesh{"Glows"};
    };

    static float OpacityAt(Cell cell, float x, float y);
    // An opacity of 0 adds light; 1 covers what is behind.
    void AddQuad(int32_t layer, Cell cell, Vector3 center, Vector3 u, Vector3 v, Vector3 color, float opacity = 0);

    std::map<int32_t, Layer> _layers;
};

} // namespace Engine
