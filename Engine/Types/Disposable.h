#pragma once

namespace Engine {

// What can let go of all that it holds before its memory goes. Disposing it again does nothing.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

} // namespace Engine
