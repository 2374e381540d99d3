#pragma once
#include "DI/Scope.h"
#include "Environment/PlayerInfoHolder.h"
#include "Environment/RuntimeGameProperties.h"
#include "Partners/TarnlineSupport.h"
#include "Shell/Common/Hints.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/GenericWindowViewModel.h"

namespace Kvd::Ibo::UI::Root {

struct FatalErrorViewModelEnvironmentSettings {
    bool canShowOlvaSupportButton = false;
};

// The line of an error window that shows the player's id, for a request to the support.
class FatalErrorPlayerInfoBodyViewModel final : public GenericWindow::Presentation::IGenericWindowElementViewModel {
public:
    FatalErrorPlayerInfoBodyViewModel(String playerId, ShowLocalizedTextHint showHint)
        : playerId(std::move(playerId)), _showHint(std::move(showHint)) {}

    void CopyToClipboard();

    const String playerId;

private:
    ShowLocalizedTextHint _showHint;
};
DESCRIBED(FatalErrorPlayerInfoBodyViewModel)

// What the root's error slot shows: a window above everything else.
struct FatalErrorViewModel final : RootDialog<>, IDisposable {
    explicit FatalErrorViewModel(std::shared_ptr<GenericWindowViewModel> errorDialog)
        : errorDialog(std::move(errorDialog)) {}
    void Dispose() override {}
    DialogsStack dialogsStack() const override { return DialogsStack::loadingScreen; }

    const std::shared_ptr<GenericWindowViewModel> errorDialog;
};
DESCRIBED(FatalErrorViewModel)

// Chooses the window for a failure. Its main button restarts the meta game.
class FatalErrorViewModelFactory final {
public:
    FatalErrorViewModelFactory(std::shared_ptr<ILocalization> localization, std::shared_ptr<IPlayerInfoHolder> player,
        std::shared_ptr<FatalErrorViewModelEnvironmentSettings> settings, std::shared_ptr<ITarnlineSupport> support,
        ShowLocalizedTextHint showHint, Jub::DI::Keyed<String, "stateSyncCheckerDumpFolder"> dumpFolder,
        std::shared_ptr<RuntimeGameProperties> properties)
        : _localization(std::move(localization)), _player(std::move(player)), _settings(std::move(settings)),
          _support(std::move(support)), _showHint(std::move(showHint)), _dumpFolder(dumpFolder.value),
          _properties(std::move(properties)) {}

    std::shared_ptr<FatalErrorViewModel> Create(const std::exception_ptr& error, const DoSoftRestart& restart) const;

private:
    void Fill(GenericWindowViewModel& window, const std::exception_ptr& error, const DoSoftRestart& restart) const;
    // Returns what keeps the game from a file, and what helps.
    String Explain(const std::exception_ptr& fileError) const;
    // Returns whether the game goes by a server, and this device has no network.
    bool IsCutOff() const;
    String Text(const LocalizedStringId& id) const { return _localization->GetStringSafe(id); }

    std::shared_ptr<ILocalization> _localization;
    std::shared_ptr<IPlayerInfoHolder> _player;
    std::shared_ptr<FatalErrorViewModelEnvironmentSettings> _settings;
    std::shared_ptr<ITarnlineSupport> _support;
    ShowLocalizedTextHint _showHint;
    String _dumpFolder;
    std::shared_ptr<RuntimeGameProperties> _properties;
};

} // namespace Kvd::Ibo::UI::Root
