#pragma once
#include "Streams/CompositeDisposable.h"
#include "Tasks/MainThread.h"

namespace Kvd::Mvvm {

// A bound view. The code that has bound it updates it once a frame; when the handle goes away, the view is unbound. An
// empty one is of a view in which there is nothing to bind.
class BindingHandle {
public:
    BindingHandle() = default;
    BindingHandle(std::function<void()> update, Disposable binding)
        : _parts(std::make_shared<Parts>(1, std::make_shared<Part>(std::move(update), std::move(binding)))) {}
    BindingHandle(BindingHandle&&) noexcept = default;
    // Unbinds the view that it had; an error of that is reported.
    BindingHandle& operator=(BindingHandle&& other) noexcept {
        const BindingHandle former(std::move(*this));
        _parts = std::move(other._parts);
        return *this;
    }
    ~BindingHandle() {
        Guard([this] { Dispose(); });
    }

    // Takes over the other handle's bindings, so that both end together.
    void Add(BindingHandle&& other);

    // Shows what has changed. An error in one part doesn't stop the others.
    void Update() const;
    // An error in one part doesn't stop the others; the first one is raised in the end.
    void Dispose();

private:
    struct Part {
        std::function<void()> update;
        Disposable binding;
    };

    using Parts = std::vector<std::shared_ptr<Part>>;

    std::shared_ptr<Parts> _parts; // an update may end the handle itself
};

// Updates the view in every frame until the result is disposed; then the view is unbound.
Disposable UpdateEveryFrame(BindingHandle view);

} // namespace Kvd::Mvvm
