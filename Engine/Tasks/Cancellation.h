#pragma once
#include "Types/Exception.h"

namespace Engine {

class CancellationState;

// Owns a cancellation callback, and unregisters it in its destructor.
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

// Tells work that it should stop; a default token is never cancelled. Checking it is thread-safe; callbacks belong to
// the main thread.
class CancellationToken {
public:
    CancellationToken() = default;
    explicit CancellationToken(std::shared_ptr<CancellationState> state) : _state(std::move(state)) {}
    // Returns a token that is already cancelled.
    static const CancellationToken& Cancelled();

    bool IsCancellationRequested() const;
    void ThrowIfCancellationRequested() const;

    // Registers a callback that runs once on cancellation, or at once if the token is already cancelled.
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

    // Runs all callbacks in order of registration, and then throws their exceptions together.
    void Cancel();

private:
    std::shared_ptr<CancellationState> _state;
    std::vector<CancellationRegistration> _parents;
};

} // namespace Engine
