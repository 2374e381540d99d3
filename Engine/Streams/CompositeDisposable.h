#pragma once
#include "Streams/Held.h"
#include "Types/Disposable.h"
#include "Types/Exception.h"

namespace Engine {

// Owns a subscription or other resource, and releases it once: in Dispose(), with the owner that it was added to, or in
// its destructor.
class [[nodiscard]] Disposable {
public:
    Disposable() = default;
    explicit Disposable(Held<Counted> held) : _held(std::move(held)) {}
    // Calls `release` when it is disposed.
    template<std::invocable F> explicit Disposable(F release) : _held(new Releasing<F>(std::move(release))) {}
    Disposable(Disposable&& other) noexcept = default;
    Disposable& operator=(Disposable&& other) noexcept;
    ~Disposable();

    void Dispose();
    // Transfers it to an owner: source.Subscribe(...).AddTo(_disposables);
    template<class Owner> void AddTo(Owner& owner) && { owner.Add(std::move(*this)); }

private:
    template<class F> struct Releasing : Counted {
        explicit Releasing(F release) : release(std::move(release)) {}
        void Dispose() override { release(); }

        F release;
    };

    Held<Counted> _held;
};

// Owns disposables, and disposes them in order of adding. After Dispose, anything added is disposed at once. An
// exception doesn't stop the others; the first is rethrown at the end. A derived object must call Dispose before it is
// destroyed, since what it owns may still use it.
class CompositeDisposable : public IDisposable {
public:
    CompositeDisposable() = default;
    CompositeDisposable(const CompositeDisposable&) = delete;
    ~CompositeDisposable() override;

    bool IsDisposed() const { return _isDisposed; }

    void Add(Disposable&& item);
    // Returns the item: _item = _disposables.Add(std::make_shared<Item>());
    template<std::derived_from<IDisposable> T> std::shared_ptr<T> Add(std::shared_ptr<T> item) {
        if (!item) throw ArgumentNullException("item");
        Add(Disposable([item] { item->Dispose(); }));
        return item;
    }
    // Adds an item whose copies share one state: a subject, a property, a command, a collection. Returns the item.
    template<std::copyable T> requires requires(T item) { item.Dispose(); }
    T Add(T item) {
        Add(Disposable([item]() mutable { item.Dispose(); }));
        return item;
    }

    void Dispose() override;
    // Disposes its items, and stays usable.
    void Clear();

private:
    std::vector<Disposable> _items;
    bool _isDisposed = false;
};

} // namespace Engine
