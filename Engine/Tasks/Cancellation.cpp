#include "Tasks/Cancellation.h"

namespace Engine {

class CancellationState {
public:
    bool IsCancelled() const { return _isCancelled.load(std::memory_order_acquire); }

    int64_t Add(std::function<void()> callback) {
        _callbacks.emplace(++_lastId, std::move(callback));
        return _lastId;
    }
    void Remove(int64_t id) { _callbacks.erase(id); }

    void Cancel() {
        if (_isCancelled.exchange(true, std::memory_order_acq_rel)) return;
        std::vector<std::exception_ptr> errors;
        while (!_callbacks.empty()) {
            const auto callback = std::move(_callbacks.begin()->second);
            _callbacks.erase(_callbacks.begin());
            try {
                callback();
            } catch (...) {
                errors.push_back(std::current_exception());
            }
        }
        if (errors.size() == 1) std::rethrow_exception(errors.front());
        if (!errors.empty()) throw AggregateException(std::move(errors));
    }

private:
    std::atomic<bool> _isCancelled = false;
    std::map<int64_t, std::function<void()>> _callbacks;
    int64_t _lastId = 0;
};

CancellationRegistration& CancellationRegistration::operator=(CancellationRegistration&& other) noexcept {
    Unregister();
    _state = std::move(other._state);
    _id = other._id;
    return *this;
}

void CancellationRegistration::Unregister() {
    if (const auto state = _state.lock()) state->Remove(_id);
    _state.reset();
}

const CancellationToken& CancellationToken::Cancelled() {
    static const CancellationToken cancelled = [] {
        CancellationSource source;
        source.Cancel();
        return source.Token();
    }();
    return cancelled;
}

bool CancellationToken::IsCancellationRequested() const { return _state && _state->IsCancelled(); }

void CancellationToken::ThrowIfCancellationRequested() const {
    if (IsCancellationRequested()) throw OperationCanceledException();
}

CancellationRegistration CancellationToken::Register(std::function<void()> callback) const {
    if (!_state) return {};
    if (!_state->IsCancelled()) return {_state, _state->Add(std::move(callback))};
    callback();
    return {};
}

CancellationSource::CancellationSource() : _state(std::make_shared<CancellationState>()) {}

CancellationSource::CancellationSource(std::initializer_list<CancellationToken> parents) : CancellationSource() {
    for (const CancellationToken& parent : parents)
        _parents.push_back(parent.Register([state = std::weak_ptr(_state)] {
            if (const auto linked = state.lock()) linked->Cancel();
        }));
}

void CancellationSource::Cancel() {
    const auto state = _state; // a callback may end the life of this source
    state->Cancel();
}

} // namespace Engine
