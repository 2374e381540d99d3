#pragma once
#include "Particles/ParticleSystem.h"
#include "Render/Sprite.h"
#include "Ui/Graphic.h"

namespace Kvd::UI {

// Shows the particles of its object's system on the canvas, in the order of the tree. As they move in every frame, they
// are best on a canvas of their own.
class ParticleSystemToCanvas final : public Graphic, public ILateUpdate {
public:
    enum class GeneratorType : int32_t {
        Simple,    // turned as the particles are
        Stretched, // in the direction of flight
    };

    GeneratorType generatorType = GeneratorType::Simple;
    Handle<Sprite> texture;    // white when there is none
    bool generateMesh = false; // particles that come out of a mesh start anywhere in the rectangle
    Vector2 pivot;             // in sizes from the middle of a particle to its place
    // Shape of stretched particles: length as a multiple of their size, and how much it grows with the speed.
    float lengthToWidthRatio = 1, velocityScale = 0;

    ParticleSystemToCanvas() { catchesPointer = false; }

private:
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    void BuildMesh(GraphicMesh& mesh) override;
    void FitEmitter();

    Handle<ParticleSystem> _particle;
    bool _wasAlive = false;
    Mesh _emitter{"Emitter"};
    MeshData _emitterData; // of the mesh before, for its memory
};
DESCRIBED(ParticleSystemToCanvas::GeneratorType)
DESCRIBED(ParticleSystemToCanvas)

} // namespace Kvd::UI
