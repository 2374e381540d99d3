#pragma once
#include "Types/String.h"

namespace Engine {

// Finds out why a frame came late: what it read, compiled or copied, mostly at the first sight of something. The times
// are those that the main thread ran, so a busy machine does not change them.
class FrameCosts {
public:
    // From now on, frames that take more milliseconds are printed to standard error, each with what took them.
    static void PrintAbove(double milliseconds);

    // Work of the main thread on one thing, from here to the end of the block. Work within it counts for itself. The
    // name must live as long.
    class Scope {
    public:
        Scope(const char* what, const String& name) {
            if (_isOn) Begin(what, name);
        }
        ~Scope() {
            if (_start >= 0) End();
        }
        Scope(const Scope&) = delete;

    private:
        void Begin(const char* what, const String& name);
        void End();

        double _start = -1, _inner = 0; // milliseconds
        const char* _what = nullptr;
        const String* _name = nullptr;
        Scope* _outer = nullptr;
    };

    // Returns how many milliseconds this thread has run.
    static double ThreadTime();

    // The application calls these around each frame.
    static void BeginFrame();
    static void EndFrame(int64_t frame);

private:
    static inline bool _isOn = false;
};

} // namespace Engine
