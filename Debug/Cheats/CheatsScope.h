#pragma once
#include "Cheats/CheatViewTree.h"
#include "DI/Container.h"

namespace Kvd::Cheats {

// Owns one cheat tree and its preferences.
class CheatsScope final : public IDisposable {
public:
    explicit CheatsScope(std::shared_ptr<Jub::DI::IConfigurableScope> scope) : _scope(std::move(scope)) {}
    void Dispose() override { _scope->Dispose(); }

    // The tree that the cheats menu shows, and its settings; created at the first call.
    std::shared_ptr<ICheatViewTree> viewTree() const { return _scope->Resolve<ICheatViewTree>(); }
    std::shared_ptr<ICheatPrefs> prefs() const { return _scope->Resolve<ICheatPrefs>(); }

private:
    std::shared_ptr<Jub::DI::IConfigurableScope> _scope;
};

struct CheatsScopeBuilder {
    // The scope never disposes the provider.
    static std::shared_ptr<CheatsScope> Build(
        std::shared_ptr<ICheatItemProvider> itemProvider, std::shared_ptr<Preferences> preferences);
};

} // namespace Kvd::Cheats
