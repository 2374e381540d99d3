#include "Particles/ParticleSystem.h"

#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace {

struct ParticleSystemTest : testing::Test {
    Application application;
    SceneObject& object = application.ActiveScene().Add("system");
    ParticleSystem& system = AddSystem(object);

    // Sends its particles straight along Z, 10 units a second.
    static ParticleSystem& AddSystem(SceneObject& object) {
        auto& system = object.AddComponent<ParticleSystem>();
        system.shape.radius = system.shape.angle = 0;
        system.startSpeed = 10;
        return system;
    }
    void Run(float seconds) {
        for (; seconds > 0.001f; seconds -= 0.1f) application.RunFrame(0.1);
    }
    size_t Count() const { return system.Particles().size(); }
};

} // namespace

TEST_F(ParticleSystemTest, SendsParticlesAtEvenDistancesInUnevenFrames) {
    for (const double seconds : {0.03, 0.3, 0.01, 0.17}) application.RunFrame(seconds);
    ASSERT_EQ(Count(), 5);
    for (size_t i = 0; i < 5; i++) EXPECT_NEAR(system.Particles()[i].position.z, 4.1f - i, 1e-3f);
    system.simulationSpeed = 2;
    Run(0.1f);
    EXPECT_EQ(Count(), 7);
}

TEST_F(ParticleSystemTest, BurstsComeOnceInEachCycle) {
    system.rateOverTime = 0;
    system.bursts = {{0, 3}, {0.25f, 10}};
    system.duration = 0.5f;
    Run(0.1f);
    EXPECT_EQ(Count(), 3);
    Run(0.3f);
    EXPECT_EQ(Count(), 13);
    system.Play();
    EXPECT_EQ(Count(), 13) << "it plays already";
    Run(0.2f);
    EXPECT_EQ(Count(), 16);
    system.loops = false;
    Run(1);
    EXPECT_EQ(Count(), 26);
    EXPECT_FALSE(system.isPlaying());
    EXPECT_TRUE(system.IsAlive());
    Run(5);
    EXPECT_FALSE(system.IsAlive());
    system.duration = 0;
    system.Play();
    Run(0.1f);
    EXPECT_EQ(Count(), 3);
}

TEST_F(ParticleSystemTest, PlaysWithTheSystemsBelowIt) {
    SceneObject &child = object.AddChild("child"), &hidden = object.AddChild("hidden");
    ParticleSystem &smoke = AddSystem(child), &rest = AddSystem(hidden);
    hidden.activeSelf(false);
    Run(0.3f);
    EXPECT_EQ(smoke.Particles().size(), 3);
    system.Stop();
    Run(0.3f);
    EXPECT_EQ(smoke.Particles().size(), 3) << "what was there lives on";
    system.Clear();
    EXPECT_FALSE(system.IsAlive());
    smoke.Play();
    EXPECT_FALSE(system.isPlaying());
    EXPECT_TRUE(system.IsAlive());

    system.Simulate(2);
    EXPECT_EQ(smoke.Particles().size(), 20);
    Run(0.1f);
    EXPECT_EQ(smoke.Particles().size(), 20) << "time stands still";
    system.Play();
    Run(0.1f);
    EXPECT_EQ(smoke.Particles().size(), 21);

    object.activeSelf(false);
    EXPECT_EQ(Count(), 0);
    smoke.playOnAwake = false;
    object.activeSelf(true);
    Run(0.1f);
    EXPECT_EQ(Count(), 1);
    EXPECT_EQ(smoke.Particles().size(), 0);
    EXPECT_FALSE(rest.isPlaying());
}

TEST_F(ParticleSystemTest, ParticlesChangeWithTheirAge) {
    system.playOnAwake = false;
    system.Stop();
    system.startLifetime = 1;
    system.startSize = Vector3{2, 4, 2};
    system.startColor = Color{1, 0.5f, 0};
    system.startSpeed = 0;
    system.gravity = 10;
    system.spin = 90;
    system.sizeOverLifetime.keys = {{0, 1, 0, -1}, {1, 0, -1, 0}};
    system.colorOverLifetime = {{}, {{1, 0.5f}, {0, 1}}};
    object.transform.localEulerAngles({0, 0, 90}); // its X axis points up
    system.Emit(1);
    Run(0.8f);
    const Particle& particle = system.Particles()[0];
    EXPECT_NEAR(particle.size.y, 0.8f, 1e-5f);
    EXPECT_NEAR(particle.color.a, 0.4f, 1e-5f);
    EXPECT_NEAR(particle.color.g, 0.5f, 1e-5f);
    EXPECT_NEAR(particle.rotation.z, 72, 1e-3f);
    EXPECT_NEAR(particle.velocity.x, -8, 1e-3f) << "down in the world";
    Run(0.2f);
    EXPECT_EQ(Count(), 0);
}

TEST_F(ParticleSystemTest, ParticlesInTheWorldStayBehind) {
    system.simulationSpace = ParticleSpace::World;
    object.transform.localScale({2, 2, 2});
    object.transform.position({100, 0, 0});
    system.Emit(1);
    object.transform.position({0, 0, 0});
    Run(0.1f);
    EXPECT_EQ(system.Particles()[0].position, (Vector3{100, 0, 2}));
    EXPECT_EQ(system.Particles()[0].size, (Vector3{2, 2, 2}));
}

TEST_F(ParticleSystemTest, ComesOutOfItsShape) {
    Mesh triangle;
    MeshData data{.vertices = {{{0, 0, 1}}, {{0, 1, 1}}, {{1, 0, 1}}}, .indices = {0, 1, 2}};
    triangle.Swap(data);
    system.shape = {.radius = 2, .angle = 30, .position = {10, 0, 0}, .rotation = {0, 90, 0}, .mesh = &triangle};
    const struct {
        ParticleShapeType type;
        bool (*isInside)(Vector3 place, Vector3 direction); // before it is turned and moved
    } cases[] = {
        {ParticleShapeType::Cone,
            [](Vector3 place, Vector3 direction) { return std::abs(place.z) < 1e-3f && direction.z > 0.86f; }},
        {ParticleShapeType::Sphere,
            [](Vector3 place, Vector3 direction) { return Length(place) <= 2.001f && Dot(place, direction) >= 0; }},
        {ParticleShapeType::Circle,
            [](Vector3 place, Vector3 direction) { return Length(place) <= 2.001f && std::abs(direction.z) < 1e-3f; }},
        {ParticleShapeType::Box,
            [](Vector3 place, Vector3 direction) { return std::abs(place.z) <= 0.501f && direction.z > 0.999f; }},
        {ParticleShapeType::Mesh,
            [](Vector3 place, Vector3 direction) {
        return place.x + place.y <= 1.001f && std::abs(direction.z) > 0.999f;
    }},
    };
    for (const auto& [type, isInside] : cases) {
        system.shape.type = type;
        for (int i = 0; i < 100; i++) {
            const auto [position, direction] = system.shape.Pick(object);
            const Quaternion back = Quaternion::Euler({0, -90, 0});
            const Vector3 place = back * (position - Vector3{10, 0, 0}), heading = back * direction;
            EXPECT_TRUE(isInside(place, heading))
                << static_cast<int>(type) << ": " << place.x << " " << place.y << " " << place.z << ", " << heading.x
                << " " << heading.y << " " << heading.z;
        }
    }
}

TEST_F(ParticleSystemTest, StaysWithinBoundsWhateverItIsTold) {
    constexpr float infinite = std::numeric_limits<float>::infinity(), none = std::numeric_limits<float>::quiet_NaN();
    system.maxParticles = 50;
    for (const float value : {infinite, none, -1.0f, 1e30f}) {
        system.rateOverTime = system.duration = value;
        system.startLifetime = system.startSpeed = value;
        system.bursts = {{0, std::numeric_limits<int32_t>::max()}, {value, -5}};
        system.Simulate(value);
        system.Play();
        Run(0.3f);
        EXPECT_LE(Count(), 50);
    }
}
