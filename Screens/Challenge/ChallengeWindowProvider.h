#pragma once
#include "Rules/ILocalClientPrefs.h"
#include "Screens/Challenge/ChallengeWindowViewModel.h"
#include "Screens/Dlc/DlcGatePreparationFlow.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::Challenge::Presentation {

// Opens the challenge window, at most one at a time: after the feature's download and, on the first visit, after the
// explanation.
class ChallengeWindowProvider final : public IDisposable, public std::enable_shared_from_this<ChallengeWindowProvider> {
public:
    ChallengeWindowProvider(std::shared_ptr<MetaModel> meta, std::shared_ptr<ILocalClientPrefs> prefs,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, ChallengeWindowViewModelFactory makeWindow,
        ShowChallengeInfoWindow showInfo, ShowGenericWindow showGenericWindow,
        std::shared_ptr<Features::DLC::DlcGatePreparationFlow> gates)
        : _meta(std::move(meta)), _config(_meta->rules.configRef.challengeFeatureConfigRef), _prefs(std::move(prefs)),
          _root(std::move(root)), _makeWindow(std::move(makeWindow)), _showInfo(std::move(showInfo)),
          _showGenericWindow(std::move(showGenericWindow)), _gates(std::move(gates)) {}

    void Dispose() override { _lifetime.Cancel(); }

    Async<> ShowChallengeWindow(CancellationToken token);

private:
    Async<> PrepareAndShow(CancellationToken token) const;
    // Tells the player whenever another challenge replaces the one that the window shows.
    Disposable MonitorExpiry(std::shared_ptr<ChallengeWindowViewModel> window) const;

    std::shared_ptr<MetaModel> _meta;
    Ref<ChallengeFeatureConfigRef> _config;
    std::shared_ptr<ILocalClientPrefs> _prefs;
    std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    ChallengeWindowViewModelFactory _makeWindow;
    ShowChallengeInfoWindow _showInfo;
    ShowGenericWindow _showGenericWindow;
    std::shared_ptr<Features::DLC::DlcGatePreparationFlow> _gates;
    CancellationSource _lifetime;
    bool _isChallengeWindowActive = false;
};

} // namespace Kvd::Challenge::Presentation
