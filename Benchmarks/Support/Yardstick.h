#pragma once
#include "Render/Surface.h"

namespace Bench {

// How long something took: in milliseconds, as a player feels it, and as a multiple of what the yardstick took at about
// the same time, which says whether the code is fast.
struct Time {
    double milliseconds = 0, figure = 0;

    std::partial_ordering operator<=>(const Time& other) const { return figure <=> other.figure; }
    bool operator==(const Time& other) const { return figure == other.figure; }
};

// Measures the same frames three times, and returns the best time of each, sorted. Whatever else the machine does
// counts least there.
std::vector<Time> MeasureThrice(const std::function<std::vector<Time>()>& measure);

// A fixed piece of work that tells how fast the machine is just now. A change of it would change the meaning of all
// limits that it stands behind: so it times none of the game's own code, and stays as it is.
class Yardstick {
public:
    virtual ~Yardstick() = default;

    // Does the work a few times. To be called every now and then between the pieces of what is measured.
    void Measure();
    // Compares a length in milliseconds with the last measurements.
    Time Judge(double milliseconds) const { return {milliseconds, milliseconds / _length}; }
    // The same for the shortest of several tries. Behind other work the caches are cold, which can slow most
    // measurements but not the shortest.
    Time JudgeShortest(double milliseconds) const { return {milliseconds, milliseconds / std::ranges::min(_lengths)}; }
    // The same as Judge() for the time that all threads of the program have run.
    Time JudgeProcessorTime(double milliseconds) const { return {milliseconds, milliseconds / _processorTime}; }

protected:
    virtual void Work() = 0;

private:
    std::vector<double> _lengths, _processorTimes; // the last ones
    double _length = 0, _processorTime = 0;        // their medians
};

// For rules and for what reads files: follows links through memory, and computes on the way.
class MemoryWalk final : public Yardstick {
public:
    MemoryWalk();

private:
    void Work() override;

    struct Node {
        uint32_t next;
        float values[15];
    };
    std::vector<Node> _nodes;
    float _sum = 0;
};

// For frames: draws a bare picture of textured triangles through the same driver, on as many threads. Leaves the
// current OpenGL context as it is.
class BarePicture final : public Yardstick {
public:
    BarePicture();
    ~BarePicture() override;

private:
    class OwnContext;
    void Work() override;

    std::unique_ptr<Surface> _surface;
    void* _context = nullptr;
    uint32_t _program = 0, _vertices = 0, _buffer = 0, _texture = 0;
};

} // namespace Bench
