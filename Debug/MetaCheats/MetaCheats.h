#pragma once
#include "Cheats/CheatBuilder.h"
#include "Cheats/CheatsScope.h"
#include "DI/OwnScope.h"
#include "MetaCheats/DebugDisplayService.h"
#include "Types/Registered.h"

namespace Kvd::Fyr::Meta {

// Adds a folder to the cheat menu of the meta game. It is a static object:
//
//     static const MetaCheatsFolder energyCheats("Energy", [](IScope& meta, const String& path, CheatItems& items) {
//         CheatBuilder::Configure("fill", path).AddTo(items, [&meta] { … });
//     });
struct MetaCheatsFolder : Registered<MetaCheatsFolder> {
    using IScope = Jub::DI::IScope;
    using MakeProvider = std::shared_ptr<Cheats::ICheatItemProvider> (*)(IScope& meta, const String& catalogPath);
    using AddItems = void (*)(IScope& meta, const String& catalogPath, Cheats::CheatItems& items);

    MetaCheatsFolder(String catalogPath, AddItems addItems);
    // Registers a folder whose commands change.
    MetaCheatsFolder(String catalogPath, MakeProvider make) : Registered(std::move(catalogPath)), makeProvider(make) {}

    const std::function<std::shared_ptr<Cheats::ICheatItemProvider>(IScope&, const String&)> makeProvider;
};

// Runs a cheat's task, and shows its failure as a hint instead of the error window.
void RunCheat(Jub::DI::IScope& meta, Async<> task);

// Owns the cheat tree of one meta game. It exists only when the program was started with --cheats.
class MetaCheats final : public IDisposable {
public:
    explicit MetaCheats(OwnScope scope);
    void Dispose() override;

    std::shared_ptr<Cheats::ICheatViewTree> viewTree() const { return _cheats->viewTree(); }
    // Puts a new cheat window on the root view.
    void ShowWindow() const;

private:
    const OwnScope _scope;
    std::shared_ptr<Cheats::CheatsScope> _cheats;
    Ibo::UI::Meta::DebugDisplayService _debugDisplay;
};

} // namespace Kvd::Fyr::Meta
