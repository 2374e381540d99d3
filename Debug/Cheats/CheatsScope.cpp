/*
 * Wires one cheat tree and its preferences into a container scope of their own.
 */
#include "Cheats/CheatsScope.h"

namespace Kvd::Cheats {

std::shared_ptr<CheatsScope> CheatsScopeBuilder::Build(
    std::shared_ptr<ICheatItemProvider> itemProvider, std::shared_ptr<Preferences> preferences) {
    Jub::DI::Container container;
    container.Scope("Cheats").Bind<ICheatViewTree>();
    container.Scope("Cheats").Bind<ICheatPrefs>();
    const auto scope = container.OpenScope("Cheats");
    // Both objects come from the caller, so disposing the scope must leave them alone.
    scope->SetContext<ICheatItemProvider>(std::move(itemProvider)).ExternallyOwned();
    scope->SetContext<Preferences>(std::move(preferences)).ExternallyOwned();
    return std::make_shared<CheatsScope>(scope);
}

} // namespace Kvd::Cheats
