#pragma once
#include "Tasks/MainThread.h"
#include "Tasks/TaskScope.h"

namespace Engine {

// The state that a task shares with its awaiters. It is used on the main thread only.
class AsyncState {
public:
    enum class Status : uint8_t { Running, Completed, Canceled, Faulted };

    Status status = Status::Running;
    int32_t readers = 0;
    std::exception_ptr error;
    // For a member coroutine: keeps its object alive if that is shared, and names the object's task scope if it has
    // one.
    std::shared_ptr<const void> self;
    TaskScope* scope = nullptr;

    // Returns false when the outcome is already settled.
    bool Settle(Status outcome, std::exception_ptr error = nullptr);
    // Settles the task by an exception; a cancellation is not a failure.
    bool SettleThrown(std::exception_ptr thrown);
    bool Cancel();

    void AddAwaiting(std::coroutine_handle<> awaiting) { _awaiting.push_back(awaiting); }
    // Removes an awaiter. The error then counts as observed.
    void RemoveAwaiting(std::coroutine_handle<> awaiting);
    // Resumes the awaiters in order of arrival.
    void ResumeAwaiting();
    // Rethrows the error, which then counts as observed. Throws if the task still runs.
    void ThrowError();
    [[noreturn]] static void ThrowTaken();

    void Retain() { _references++; }
    void Release();
    // Called when the coroutine has ended.
    void Finish();

protected:
    explicit AsyncState(void (*destroy)(AsyncState*));
    AsyncState(const AsyncState&) = delete;
    ~AsyncState();

private:
    void (*_destroy)(AsyncState*);
    std::vector<std::coroutine_handle<>> _awaiting;
    int32_t _references = 0;
    bool _isErrorSeen = false;
};

template<class T> struct AsyncValue : AsyncState {
    using AsyncState::AsyncState;
    std::optional<T> value;
};
template<> struct AsyncValue<void> : AsyncState {
    using AsyncState::AsyncState;
};

// A counted reference that may read the result.
template<class T> class AsyncReader {
public:
    explicit AsyncReader(AsyncValue<T>* state) : _state(state) {
        _state->Retain();
        _state->readers++;
    }
    AsyncReader(const AsyncReader& other) : AsyncReader(other._state) {}
    AsyncReader(AsyncReader&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
    AsyncReader& operator=(AsyncReader other) noexcept {
        std::swap(_state, other._state);
        return *this;
    }
    ~AsyncReader() {
        if (!_state) return;
        _state->readers--;
        _state->Release();
    }
    AsyncValue<T>* operator->() const { return _state; }
    AsyncValue<T>& operator*() const { return *_state; }

private:
    AsyncValue<T>* _state;
};

// An asynchronous task, and the return type of coroutines:
//
//     Async<Picture> Load(String name) { ... co_return picture; }
//
// The coroutine starts at once, runs synchronously until it has to wait, and resumes on the main thread. It can have
// any number of awaiters. A member coroutine keeps its object alive if a shared_ptr owns it; if the object has a
// TaskScope, as components do, destroying it cancels the task at its suspension point. A failure that is never awaited
// is reported once as an unhandled error; a cancellation is not a failure.
template<class T = void> class [[nodiscard]] Async {
public:
    explicit Async(AsyncReader<T> state) : _state(std::move(state)) {}

    bool IsCompleted() const { return _state->status != AsyncState::Status::Running; }
    bool IsCanceled() const { return _state->status == AsyncState::Status::Canceled; }
    bool IsFaulted() const { return _state->status == AsyncState::Status::Faulted; }
    const std::exception_ptr& Error() const { return _state->error; }

    // Returns the result of a finished task, or rethrows its error.
    decltype(auto) Result() const {
        _state->ThrowError();
        if constexpr (!std::is_void_v<T>) {
            if (!_state->value) AsyncState::ThrowTaken();
            return static_cast<const T&>(*_state->value);
        }
    }

    // co_await task: the result stays with the task. co_await Load(): the result is moved out.
    auto operator co_await() const& { return Shared{{_state}}; }
    auto operator co_await() && { return Sole{{std::move(_state)}}; }
    // co_await task.Ended() waits for any outcome and does not throw; an error stays in the task.
    auto Ended() const { return Awaiter{_state}; }

    // Lets the task run on without an awaiter.
    void Detach() const {}

private:
    struct Awaiter {
        AsyncReader<T> state;
        TaskWait wait{};

        bool await_ready() const { return state->status != AsyncState::Status::Running; }
        template<class Promise> bool await_suspend(std::coroutine_handle<Promise> awaiting) {
            return wait.Begin(awaiting.promise().scope, *state, awaiting);
        }
        void await_resume() { wait.End(); }
    };
    struct Shared : Awaiter {
        decltype(auto) await_resume() {
            this->wait.End();
            return Async(this->state).Result();
        }
    };
    struct Sole : Awaiter {
        T await_resume() {
            this->wait.End();
            this->state->ThrowError();
            if constexpr (!std::is_void_v<T>) return Take(*this->state);
        }
    };

    static T Take(auto& state) {
        if (!state.value) AsyncState::ThrowTaken();
        if constexpr (std::is_copy_constructible_v<T>)
            if (state.readers > 1) return *state.value;
        T taken = std::move(*state.value);
        state.value.reset();
        return taken;
    }

    AsyncReader<T> _state;
};

// Completes a task from outside: for a dialog, a timer, or another thread's work. Only the first outcome counts. When
// the last copy is destroyed without one, the task is cancelled.
template<class T = void> class Completion {
public:
    Completion() : _end(std::make_shared<End>()) {}

    Async<T> Task() const { return Async<T>(AsyncReader<T>(_end->state)); }

    // Returns false when the outcome is already set.
    template<class... V> bool SetResult(V&&... value) const {
        if (_end->state->status != AsyncState::Status::Running) return false;
        if constexpr (!std::is_void_v<T>) _end->state->value.emplace(std::forward<V>(value)...);
        _end->state->Settle(AsyncState::Status::Completed);
        return Resume();
    }
    bool SetError(std::exception_ptr error) const { return _end->state->SettleThrown(std::move(error)) && Resume(); }
    bool SetCanceled() const { return _end->state->Cancel() && Resume(); }

private:
    struct State : AsyncValue<T> {
        State() : AsyncValue<T>([](AsyncState* state) { delete static_cast<State*>(state); }) { this->Retain(); }
    };
    struct End {
        State* state = new State;

        ~End() {
            if (state->Cancel()) state->ResumeAwaiting();
            state->Release();
        }
    };

    bool Resume() const {
        _end->state->ResumeAwaiting();
        return true;
    }

    std::shared_ptr<End> _end;
};

template<class T> struct AsyncPromiseResult : AsyncValue<T> {
    using AsyncValue<T>::AsyncValue;
    template<class V> void return_value(V&& value) {
        this->value.emplace(std::forward<V>(value));
        this->Settle(AsyncState::Status::Completed);
    }
};
template<> struct AsyncPromiseResult<void> : AsyncValue<void> {
    using AsyncValue<void>::AsyncValue;
    void return_void() { Settle(AsyncState::Status::Completed); }
};

template<class F>
concept HoldingLambda = requires { &F::operator(); } && !std::is_empty_v<F>;

// The promise type of a coroutine; Function is the closure type if the coroutine is a lambda. A coroutine outlives the
// call that starts it, so it must not hold references to that call's temporaries.
template<class T, class Function = void> struct AsyncPromise : AsyncPromiseResult<T> {
    AsyncPromise()
        : AsyncPromiseResult<T>([](AsyncState* state) {
              std::coroutine_handle<AsyncPromise>::from_promise(*static_cast<AsyncPromise*>(state)).destroy();
          }) {
        static_assert(!HoldingLambda<Function>,
            "a lambda that captures dies before its coroutine ends: hand over what it needs as parameters");
        this->Retain(); // by the running coroutine itself, until it ends
    }
    template<class First, class... A> explicit AsyncPromise(First& first, A&...) : AsyncPromise() {
        static_assert((!std::is_const_v<First> || std::is_polymorphic_v<First>) && !(std::is_const_v<A> || ...),
            "a coroutine takes its parameters by value: what a const reference refers to may be gone when it goes on");
        if constexpr (requires { first.weak_from_this(); }) this->self = first.weak_from_this().lock();
        if constexpr (requires { first.GetTaskScope(); }) this->scope = &first.GetTaskScope();
    }

    Async<T> get_return_object() { return Async<T>(AsyncReader<T>(this)); }
    std::suspend_never initial_suspend() const noexcept { return {}; }
    void unhandled_exception() { this->SettleThrown(std::current_exception()); }

    auto final_suspend() const noexcept {
        struct End {
            bool await_ready() const noexcept { return false; }
            void await_suspend(std::coroutine_handle<AsyncPromise> ended) const noexcept { ended.promise().Finish(); }
            void await_resume() const noexcept {}
        };
        return End();
    }
};

} // namespace Engine

template<class T> struct std::coroutine_traits<Engine::Async<T>> {
    using promise_type = Engine::AsyncPromise<T>;
};
template<class T, class First, class... A> struct std::coroutine_traits<Engine::Async<T>, First, A...> {
    static_assert(!std::is_rvalue_reference_v<First> && !(std::is_rvalue_reference_v<A> || ...),
        "a coroutine takes its parameters by value: what is handed over may be gone when it goes on");

    // Only a lambda is not complete yet within itself; all other coroutines share one promise.
    using Function = std::remove_cvref_t<First>;
    using promise_type = Engine::AsyncPromise<T, std::conditional_t<requires { sizeof(Function); }, void, Function>>;
};
