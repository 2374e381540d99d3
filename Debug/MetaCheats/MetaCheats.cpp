#include "MetaCheats/MetaCheats.h"

#include "Cheats/CheatsOption.h"
#include "Diagnostics/Log.h"
#include "MetaCheats/CheatOptionsDialogViewModel.h"
#include "MetaCheats/MetaCheatsViewModel.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Screens/LandingScreen/MainMenuLoader.h"
#include "Settings/LocalClientPrefs.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/MetaNavigator.h"

namespace Kvd::Ibo::UI::Meta {
DESCRIBE(DebugViewModel, BASE(IDisposable))
} // namespace Kvd::Ibo::UI::Meta

namespace Kvd::Fyr::Meta {

using namespace Cheats;
using Ibo::UI::Root::IRootViewModel;
using Jub::DI::IScope;

namespace {

void ExplainFailure(const ShowTextHint& showHint, const Exception& error) {
    LOG_AS(AppLogger, Warn, "A cheat was refused: {0}", error.Message());
    showHint(error.Message());
}

Async<> AwaitCheat(Async<> task, ShowTextHint showHint) {
    try {
        co_await task;
    } catch (const OperationCanceledException&) {
    } catch (const Exception& error) {
        ExplainFailure(showHint, error);
    }
}

// Passes on another provider's commands, which then show their failures as hints.
class ExplainingProvider final : public ICheatItemProvider {
public:
    ExplainingProvider(std::shared_ptr<ICheatItemProvider> inner, ShowTextHint showHint)
        : _inner(std::move(inner)), _showHint(std::move(showHint)) {}

    Observable<CheatItems> items() const override {
        return _inner->items().Select([showHint = _showHint](CheatItems items) {
            for (auto& item : items)
                if (const auto command = std::dynamic_pointer_cast<const CheatCommand>(item))
                    item = Explaining(*command, showHint);
            return items;
        });
    }

private:
    static std::shared_ptr<CheatCommand> Explaining(const CheatCommand& command, const ShowTextHint& showHint) {
        const auto copy = std::make_shared<CheatCommand>(command);
        copy->Execute = [execute = command.Execute, showHint](CheatCommand::Arguments arguments) {
            try {
                execute(arguments);
            } catch (const Exception& error) {
                ExplainFailure(showHint, error);
            }
        };
        return copy;
    }

    std::shared_ptr<ICheatItemProvider> _inner;
    ShowTextHint _showHint;
};

std::shared_ptr<ICheatItemProvider> MakeProviderOfAllFolders(IScope& meta) {
    std::vector<const MetaCheatsFolder*> folders;
    for (const MetaCheatsFolder* folder : MetaCheatsFolder::All()) folders.push_back(folder);
    std::ranges::sort(folders, {}, &MetaCheatsFolder::name);
    std::vector<std::shared_ptr<ICheatItemProvider>> providers;
    for (const MetaCheatsFolder* folder : folders) providers.push_back(folder->makeProvider(meta, folder->name));
    return std::make_shared<ExplainingProvider>(
        std::make_shared<CompositeCheatItemProvider>(std::move(providers)), *meta.Resolve<ShowTextHint>());
}

const MetaScopeEntry metaCheatsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    if (!cheatsOption.IsGiven()) return;
    scope.Bind<MetaCheats>();
    scope.Register<UI::Meta::EnableMetaCheats>([](IScope& meta) {
        return UI::Meta::EnableMetaCheats([cheats = meta.Resolve<MetaCheats>()] { cheats->ShowWindow(); });
    });
});

} // namespace

MetaCheatsFolder::MetaCheatsFolder(String catalogPath, AddItems addItems)
    : Registered(std::move(catalogPath)), makeProvider([addItems](IScope& meta, const String& path) {
          CheatItems items;
          addItems(meta, path, items);
          return std::make_shared<FixedCheatItemProvider>(std::move(items));
      }) {}

void RunCheat(IScope& meta, Async<> task) { AwaitCheat(std::move(task), *meta.Resolve<ShowTextHint>()).Detach(); }

MetaCheats::MetaCheats(OwnScope scope)
    : _scope(scope),
      _cheats(CheatsScopeBuilder::Build(MakeProviderOfAllFolders(*scope), scope->Resolve<Preferences>())),
      _debugDisplay(scope->Resolve<IRootViewModel>(),
          scope->Resolve<Ibo::LocalClientPersistentSettings>()->DebugDisplayEnabled) {}

void MetaCheats::Dispose() {
    _debugDisplay.Dispose();
    _cheats->Dispose();
}

void MetaCheats::ShowWindow() const {
    using Ibo::UI::Meta::CheatOptionsDialogViewModel;
    const auto root = _scope->Resolve<IRootViewModel>();
    const auto navigator = _scope->Resolve<MetaNavigator>();
    const Cheats::Mvvm::CheatEditorServices services{
        std::make_shared<Cheats::Mvvm::CheatTypeConverter>(_scope->Resolve<IReference>()), _cheats->prefs(),
        [root = std::weak_ptr(root)](String title, List<String> options) {
        return CheatOptionsDialogViewModel::Show(root.lock(), title, std::move(options));
    }};
    const auto makeTree = [services, prefs = _scope->Resolve<ILocalClientPrefs>()](auto tree) {
        return std::make_shared<Cheats::Mvvm::CheatTreeViewModel>(tree, services, prefs);
    };
    const auto gameStarted = Application::Get().Frames().Select([navigator] { return navigator->isGameplayStarted(); });
    root->SetCheats(std::make_shared<Ibo::UI::Meta::MetaCheatsViewModel>(
        gameStarted.DistinctUntilChanged(), viewTree(), makeTree, navigator->toggleMetaCheatsVisibility));
}

} // namespace Kvd::Fyr::Meta
