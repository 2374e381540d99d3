#include "Rules/MetaServices.h"
#include "Screens/PlayerLevel/PlayerLevelUpFanfareViewModel.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Features::PlayerLevel::Presentation {

using Ibo::UI::Root::IRootViewModel;

// Opens the fanfare when the player has a level that he has not claimed, unless a match or another fanfare is shown.
class PlayerLevelUpFanfareService final : public IExecuteMetaService {
public:
    PlayerLevelUpFanfareService(std::shared_ptr<PlayerLevelModel> levels, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<IRootViewModel> root, std::shared_ptr<ShowPlayerLevelUpFanfare> show)
        : _levels(std::move(levels)), _uiModel(std::move(uiModel)), _root(std::move(root)), _show(std::move(show)) {}

    void Execute() override {
        if (_isShowing || _uiModel->isGameplayStarted()) return;
        if (_root->GetDialogsCount(Ibo::UI::DialogsStack::common) == 0) return; // the lobby is loading, and closes all
        if (_levels->rules.GetClaimedLevelIndex() >= _levels->rules.GetLevelIndex()) return;
        if (_root->GetDialogsCount(Ibo::UI::DialogsStack::levelUpFanfare) == 0 &&
            _root->GetDialogsCount(Ibo::UI::DialogsStack::rewardsFanfare) == 0)
            Show().Detach();
    }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Show() {
        _isShowing = true;
        const Disposable shown([this] { _isShowing = false; });
        co_await (*_show)({});
    }

    const std::shared_ptr<PlayerLevelModel> _levels;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<IRootViewModel> _root;
    const std::shared_ptr<ShowPlayerLevelUpFanfare> _show;
    bool _isShowing = false;
    mutable TaskScope _tasks;
};

static const MetaScopeEntry playerLevelUpRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowPlayerLevelUpFanfare, PlayerLevelUpFanfareViewModel>(scope, Ibo::UI::Root::Background::Blurred);
    BindMetaService<PlayerLevelUpFanfareService>(scope);
});

} // namespace Kvd::Features::PlayerLevel::Presentation
