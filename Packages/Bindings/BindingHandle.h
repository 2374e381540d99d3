#pragma once
#include "Streams/CompositeDisposable.h"

namespace Kvd::Mvvm {

// A bound view. Whoever has bound it updates it once a frame; when the handle goes away, the view is unbound. An empty
// one is of a view in which there is nothing to bind.
class BindingHandle {
public:
    BindingHandle() = default;
    BindingHandle(std::function<void()> update, Disposable binding)
        : _parts{std::make_shared<Part>(std::move(update), std::move(binding))} {}
    BindingHandle(BindingHandle&&) noexcept = default;
    // Unbinds the view that it had; an error of that is reported.
    BindingHandle& operator=(BindingHandle&& other) noexcept;
    ~BindingHandle() = default;

    // From now on they are one.
    void Add(BindingHandle&& other);

    // Shows what has changed. An error in one part doesn't keep the others.
    void Update() const;
    // An error in one part doesn't keep the others; the first one is raised in the end.
    void Dispose();

private:
    struct Part {
        std::function<void()> update;
        Disposable binding;
    };

    std::vector<std::shared_ptr<Part>> _parts;
};

// Has it updated in every frame, until this goes away; then the view is unbound.
Disposable UpdateEveryFrame(BindingHandle view);

} // namespace Kvd::Mvvm
