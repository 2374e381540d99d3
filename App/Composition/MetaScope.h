#pragma once
#include "DI/Container.h"
#include "Tasks/Async.h"

namespace Kvd::Meta {

// Stops what must not outlive the windows of the meta game, which close before its scope is disposed. Calling it twice
// changes nothing more.
struct StopMeta : std::function<void()> {
    using function::function;
};

// One meta game: the scopes of its login, its content and its services. A failed load leaves some of them open, too.
class MetaScope final : public IDisposable {
public:
    static constexpr const char* SoundSource = "meta";

    explicit MetaScope(std::shared_ptr<Jub::DI::IScope> root) : _root(std::move(root)) {}
    MetaScope(const MetaScope&) = delete;
    ~MetaScope() override { Dispose(); }

    // Disposes the scopes, the last one first. A step that fails is logged, and the others still run.
    void Dispose() override;

    std::shared_ptr<Jub::DI::IConfigurableScope> auth, dlc, meta;
    std::shared_ptr<IDisposable> texts; // returns to the built-in texts

private:
    std::shared_ptr<Jub::DI::IScope> _root;
};

} // namespace Kvd::Meta
