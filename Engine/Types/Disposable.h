#pragma once

namespace Engine {

// An object that can release its resources before it is destroyed. Disposing it again does nothing.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

} // namespace Engine
