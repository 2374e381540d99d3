/*
 * Compares a full particle system with a bare loop over points, then checks that its frames take
 * no memory.
 */
#include "Benchmarks/Support/Compare.h"
#include "Particles/ParticleSystem.h"
#include "Scene/Application.h"

// Beside a plain loop that moves as many points and fades them.
BENCH(particles, Particles) {
    constexpr int count = 10000;
    Application application;
    auto& system = application.ActiveScene().Add("sparks").AddComponent<ParticleSystem>();
    system.maxParticles = count;
    // At 20,000 a second and lives of 1 s on average, about 20,000 would live at once, so the
    // limit of 10,000 stays filled.
    system.rateOverTime = 2 * count;
    system.startLifetime = {0.5f, 1.5f};
    system.gravity = 9.8f;
    system.sizeOverLifetime.keys = {{0, 1}, {1, 0}};
    system.colorOverLifetime = {{{{1, 1, 1}, 0}, {{1, 0, 0}, 1}}, {}};

    struct Point {
        Vector3 position, velocity;
        float size, red, age;
    };
    std::vector<Point> points(count);
    Bench::Compare("10,000 particles that fall, shrink and fade", 3, count, [&] { application.RunFrame(0.01); }, [&] {
        for (Point& point : points) {
            point.age = std::fmod(point.age + 0.01f, 1.0f);
            // The speed gained in one frame, 9.8 * 0.01.
            point.velocity.y -= 0.098f;
            point.position += point.velocity * 0.01f;
            point.size = 1 - point.age;
            point.red = point.age;
        }
        Bench::Keep(points);
    });
    // Counted after the comparison, whose frames have already filled the system.
    const int64_t before = Bench::Allocations();
    for (int i = 0; i < 100; i++) application.RunFrame(0.01);
    Bench::Count("allocations in 100 frames of particles", Bench::Allocations() - before, 0);
}
