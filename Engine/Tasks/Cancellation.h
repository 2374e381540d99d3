#pragma once
#include "Types/Exception.h"

namespace Engine {

class CancellationState;

// A callback for a cancellation; going away, it takes the callback back.
class [[nodiscard]] CancellationRegistration {
public:
    CancellationRegistration() = default;
    CancellationRegistration(std::weak_ptr<CancellationState> state, int64_t id) : _state(std::move(state)), _id(id) {}
    CancellationRegistration(CancellationRegistration&& other) noexcept = default;
    CancellationRegistration& operator=(CancellationRegistration&& other) noexcept;
    ~CancellationRegistration() { Unregister(); }

    void Unregister();

private:
    std::weak_ptr<CancellationState> _state;
    int64_t _id = 0;
};

// Tells work that it should stop. An empty one never does. Any thread may ask; callbacks belong to the main thread.
class CancellationToken {
public:
    CancellationToken() = default;
    explicit CancellationToken(std::shared_ptr<CancellationState> state) : _state(std::move(state)) {}
    // One that has been cancelled all along.
    static const CancellationToken& Cancelled();

    bool IsCancellationRequested() const;
    void ThrowIfCancellationRequested() const;

    // Called once, when the cancellation comes; at once when it has come already.
    CancellationRegistration Register(std::function<void()> callback) const;

private:
    std::shared_ptr<CancellationState> _state;
};

// Cancels the work that was given its token. A linked source is cancelled with any of its parents, too.
class CancellationSource {
public:
    CancellationSource();
    explicit CancellationSource(std::initializer_list<CancellationToken> parents);

    CancellationToken Token() const { return CancellationToken(_state); }
    bool IsCancellationRequested() const { return Token().IsCancellationRequested(); }

    // All callbacks run, in order of registration, whatever one of them throws; errors are raised together.
    void Cancel();

private:
    std::shared_ptr<CancellationState> _state;
    std::vector<CancellationRegistration> _parents;
};

} // namespace Engine
