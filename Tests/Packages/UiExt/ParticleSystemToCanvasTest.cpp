#include "UiExt/ParticleSystemToCanvas.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Ui/Ui.h"

#include <gtest/gtest.h>

using Kvd::UI::ParticleSystemToCanvas;

namespace {

// A screen of 200 by 100 pixels, and particles in its middle on a canvas that is half as fine.
struct ParticleSystemToCanvasTest : testing::Test {
    Input input;
    Application application;
    Ui ui;
    SceneObject& screen = application.ActiveScene().Add("screen");
    SceneObject& object = screen.AddChild("particles");
    ParticleSystem& system = object.AddComponent<ParticleSystem>();
    ParticleSystemToCanvas* graphic = nullptr;

    ParticleSystemToCanvasTest() {
        input.screen = {200, 100, 160, {0, 0, 200, 100}};
        screen.AddComponent<RectTransform>();
        screen.AddComponent<Canvas>().scaleFactor(2);
        object.AddComponent<RectTransform>().sizeDelta({40, 20});
        graphic = &object.AddComponent<ParticleSystemToCanvas>();
        system.Stop();
        system.shape.radius = system.shape.angle = 0;
        system.shape.rotation = {0, 90, 0}; // to the right
        system.startSize = Vector3{10, 4, 1};
        system.startSpeed = 0;
    }

    // The corners of the first particle, in pixels: lower left, upper left and so on when it isn't turned.
    std::vector<Vector2> Corners() {
        application.RunFrame(0.001);
        std::vector<Vector2> corners;
        if (ui.Draws().empty()) return corners;
        for (const Vertex& vertex : ui.Draws()[0].mesh->Data().vertices)
            corners.push_back({std::round(vertex.position.x), std::round(vertex.position.y)});
        return corners;
    }
};

} // namespace

TEST_F(ParticleSystemToCanvasTest, ShowsParticlesWhereTheyAre) {
    using Places = std::vector<Vector2>;
    for (const ParticleSpace space : {ParticleSpace::Local, ParticleSpace::World}) {
        system.simulationSpace = space;
        system.Clear();
        system.Emit(1);
        EXPECT_EQ(Corners(), (Places{{90, 46}, {90, 54}, {110, 54}, {110, 46}}));
        graphic->pivot = {0.5f, 0};
        EXPECT_EQ(Corners()[0], (Vector2{100, 46}));
        graphic->pivot = {};
    }
    system.Clear();
    EXPECT_TRUE(Corners().empty());

    system.startRotation = Vector3{0, 0, 90};
    system.Emit(1);
    EXPECT_EQ(Corners()[2], (Vector2{104, 40})) << "its right end points down";

    system.Clear();
    system.startSpeed = 100;
    system.Emit(1);
    graphic->generatorType = ParticleSystemToCanvas::GeneratorType::Stretched;
    graphic->lengthToWidthRatio = 2;
    graphic->velocityScale = 0.1f;
    const Places stretched = Corners();
    EXPECT_EQ(stretched[2].x - stretched[0].x, (10 * 2 + 100 * 0.1f) * 2);
    EXPECT_EQ(stretched[2].y - stretched[0].y, 8);
    graphic->enabled(false);
    EXPECT_FALSE(system.IsAlive());
}

TEST_F(ParticleSystemToCanvasTest, ParticlesStartInTheRectangle) {
    system.shape = {.type = ParticleShapeType::Mesh};
    graphic->generateMesh = true;
    system.Play();
    application.RunFrame(0.1);
    system.Clear();
    system.Emit(200);
    Vector2 min, max;
    for (const Particle& particle : system.Particles()) {
        min = Min(min, {particle.position.x, particle.position.y});
        max = Max(max, {particle.position.x, particle.position.y});
    }
    EXPECT_TRUE(min.x >= -20 && min.y >= -10 && max.x <= 20 && max.y <= 10);
    EXPECT_TRUE(min.x < -15 && min.y < -7 && max.x > 15 && max.y > 7) << "everywhere in it";
}
