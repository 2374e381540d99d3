#pragma once
#include "Render/DrawHistory.h"
#include "Ui/UiPainter.h"

namespace Engine {

// Draws each frame: the picture of the cameras, and the canvases on top. While little moves on the screen, both are
// kept in textures, and only the areas that look different are drawn again. What stands behind a veil rests.
class ScreenPainter {
public:
    explicit ScreenPainter(RenderDevice& device);

    // Returns false when it has drawn nothing, because the surface shows all of this frame already.
    bool Draw(const Ui& ui);
    // Draws all of the next frame: the surface and the textures may have lost their pictures.
    void Forget();

private:
    struct Pictures {
        Texture scene, sceneDepth, frame;
        DrawHistory canvases;
        int32_t qualityLevel;
        // The scene with so many of the canvases' lowest draws. They rest while the next one keeps changing much, such
        // as rays that turn. Without any, the backdrop isn't used.
        std::unique_ptr<Texture> backdrop;
        size_t backdropDraws = 0;
        size_t lowestMoving = 0;    // the lowest draw that has changed much
        int32_t movingFrames = 0;   // how often that was this one
        int32_t framesOfHigher = 0; // in which only others above it did, since then

        Pictures();
        void LoseBackdrop() { backdropDraws = movingFrames = 0; }
        bool AreCurrent() const;
    };

    void DrawAll(const Ui& ui, bool isVeiled);
    Areas DrawScene(bool isVeiled);
    // Draws what has changed in the backdrop, if there is one.
    void DrawBackdrop(const Ui& ui, const Areas& changedScene);
    // Brings these areas of a picture to another one, and the canvases' draws of these numbers on top.
    void Compose(const Ui& ui, const Areas& areas, Texture& below, Texture& to, size_t firstDraw,
        size_t lastDraw = std::numeric_limits<size_t>::max());
    // Brings a picture to the whole surface.
    void Show(RenderDevice& device, Texture& frame);

    RenderDevice& _device;
    UiPainter _canvases;
    Material _copying;
    float _clearness = 1; // of the canvases in the frame before
    std::unique_ptr<Pictures> _pictures;
    bool _areKept = false; // the pictures are those of the frame before
    int32_t _calmFrames = 0, _busyFrames = 0;
};

} // namespace Engine
