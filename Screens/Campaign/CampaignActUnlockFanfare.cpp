#include "DI/OwnScope.h"
#include "Records/Bots.h"
#include "Regions/RegionsModel.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/MetaServices.h"
#include "Scene/Application.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Tooltips/TooltipViewModels.h"

namespace Kvd::Features::Regions::Presentation {

using Ibo::UI::DialogsStack;

// Celebrates a new act, and shows the enemies of its regions.
struct CampaignActUnlockFanfareViewModel final : Ibo::UI::RootDialog<> {
    explicit CampaignActUnlockFanfareViewModel(Ref<CampaignActRef> act) : actRef(act) {
        for (const Ref<RegionRef> region : act->regions)
            for (const Ref<BotAssemblyRef> bot : region->featuredMonsters)
                (bot->isBoss ? newBosses : newMonsters).Add(std::make_shared<FeaturedItemViewModel>(bot));
    }

    DialogsStack dialogsStack() const override { return DialogsStack::regionUnlocked; }
    bool hasNewMonsters() const { return !newMonsters.IsEmpty(); }
    bool hasNewBosses() const { return !newBosses.IsEmpty(); }
    bool hasNewAny() const { return hasNewMonsters() || hasNewBosses(); }

    const Ref<CampaignActRef> actRef;
    List<std::shared_ptr<FeaturedItemViewModel>> newMonsters, newBosses;
};
DESCRIBED(CampaignActUnlockFanfareViewModel)
DESCRIBE(CampaignActUnlockFanfareViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel)
        PROPERTIES(actRef, newMonsters, newBosses, hasNewMonsters, hasNewBosses, hasNewAny) ACTIONS(Close))

namespace {

struct ShowCampaignActUnlockFanfare : std::function<Async<>(Ref<CampaignActRef> act, CancellationToken token)> {
    using function::function;
};

// Opens the fanfare of each unlocked act once, in order, after the run and the fanfare of a new level.
class CampaignActUnlockFanfareService final : public IExecuteMetaService, public IDisposable {
public:
    CampaignActUnlockFanfareService(std::shared_ptr<RegionsModel> regions, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<ShowCampaignActUnlockFanfare> show)
        : _regions(std::move(regions)), _uiModel(std::move(uiModel)), _root(std::move(root)), _show(std::move(show)) {}
    void Dispose() override {
        _afterUpdate.Dispose();
        _windows.Cancel();
    }

    void Execute() override {
        _isLevelUpOpen = _root->GetDialogsCount(DialogsStack::levelUpFanfare) > 0;
        if (_uiModel->isGameplayStarted() || _isLevelUpOpen) return;
        if (_root->GetDialogsCount(DialogsStack::common) == 0) return; // the lobby is loading, and closes all
        const Ref<CampaignActRef> act = FindUncelebrated();
        if (!act) return;
        // Registered first, so that nothing which runs while the window opens can open another.
        _regions->RegisterFanfareShown(act);
        (*_show)(act, _windows.Token()).Detach();
    }

private:
    Ref<CampaignActRef> FindUncelebrated() const {
        for (const Ref<CampaignActRef> act : _regions->rules.GetOrderedCampaignActs())
            if (!act->isNoFanfare && !_regions->rules.GetIsFanfareShown(act))
                return _regions->rules.IsUnlocked(act) ? act : Ref<CampaignActRef>();
        return {};
    }

    const std::shared_ptr<RegionsModel> _regions;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<ShowCampaignActUnlockFanfare> _show;
    CancellationSource _windows;
    bool _isLevelUpOpen = false;
    // The fanfare of a new level closes during the update. Without another look in the same frame, a lesson or another
    // service would open its window first, below the act's fanfare.
    Disposable _afterUpdate = Application::Get().Frames(Phase::AfterUpdate).Subscribe([this] {
        if (_isLevelUpOpen) Execute();
    });
};

const MetaScopeEntry actFanfareRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowCampaignActUnlockFanfare, CampaignActUnlockFanfareViewModel>(
        scope, Ibo::UI::Root::Background::Blurred);
    BindMetaService<CampaignActUnlockFanfareService>(scope);
});

} // namespace

} // namespace Kvd::Features::Regions::Presentation
