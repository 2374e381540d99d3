#pragma once
#include "Streams/Held.h"
#include "Types/Disposable.h"
#include "Types/Exception.h"

namespace Engine {

// Holds what is to be let go again: a subscription, a mark, a handler. That happens once: by Dispose(), by the owner
// that it was added to, or when this goes away.
class [[nodiscard]] Disposable {
public:
    Disposable() = default;
    explicit Disposable(Held<Counted> held) : _held(std::move(held)) {}
    // Calls release to let go.
    template<std::invocable F> explicit Disposable(F release) : _held(new Releasing<F>(std::move(release))) {}
    Disposable(Disposable&& other) noexcept = default;
    Disposable& operator=(Disposable&& other) noexcept;
    ~Disposable();

    void Dispose();
    // The owner lets go of it with all that it has: source.Subscribe(...).AddTo(_disposables);
    template<class Owner> void AddTo(Owner& owner) && { owner.Add(std::move(*this)); }

private:
    template<class F> struct Releasing : Counted {
        explicit Releasing(F release) : release(std::move(release)) {}
        void Dispose() override { release(); }

        F release;
    };

    Held<Counted> _held;
};

// Owns what is to be let go together, and does so in order of adding. Once it is disposed, whatever is added is let go
// at once. An error doesn't keep the others; the first one is raised in the end. As a base class it is to be disposed
// before the object dies: what it owns may still need the object.
class CompositeDisposable : public IDisposable {
public:
    CompositeDisposable() = default;
    CompositeDisposable(const CompositeDisposable&) = delete;
    ~CompositeDisposable() override;

    bool IsDisposed() const { return _isDisposed; }

    void Add(Disposable&& item);
    // Gives the object back: _item = _disposables.Add(std::make_shared<Item>());
    template<std::derived_from<IDisposable> T> std::shared_ptr<T> Add(std::shared_ptr<T> item) {
        if (!item) throw ArgumentNullException("item");
        Add(Disposable([item] { item->Dispose(); }));
        return item;
    }
    // The same for what is shared by its copies: a subject, a property, a command, a collection.
    template<std::copyable T> requires requires(T item) { item.Dispose(); }
    T Add(T item) {
        Add(Disposable([item]() mutable { item.Dispose(); }));
        return item;
    }

    void Dispose() override;
    // Lets go of what it has, and can be used on.
    void Clear();

private:
    std::vector<Disposable> _items;
    bool _isDisposed = false;
};

} // namespace Engine
