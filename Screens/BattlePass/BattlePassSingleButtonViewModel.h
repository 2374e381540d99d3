#pragma once
#include "BattlePass/BattlePassModel.h"
#include "BattlePass/BattlePassUIModel.h"
#include "Localization/Localization.h"
#include "Mvvm/ValueQuery.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/MetaNavigator.h"

namespace Kvd::BattlePass::Presentation {

// The landing screen's button that opens the active pass.
class BattlePassSingleButtonViewModel final : public Mvvm::IVersioned {
public:
    BattlePassSingleButtonViewModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<MetaNavigator> navigator,
        ShowBattlePassWindow showWindow, ShowTextHint showHint, std::shared_ptr<ILocalization> localization,
        std::shared_ptr<BattlePassUIModel> uiModel);

    int32_t version() const override { return _meta->version(); }

    // Returns the current or the next pass; none while the landing screen is not to show it.
    Ref<BattlePassRef> battlePassRef() const { return _battlePassRef.value(); }
    // Returns the icon of that pass, or a common one.
    String icon() const;
    bool isLocked() const { return !_rules.IsFeatureAvailable() || !isAnyActivePassExists(); }
    bool isAnyActivePassExists() const { return _activePass.value().has_value(); }
    bool timerActive() const { return isAnyActivePassExists(); }
    // Returns the time left, or the smallest span without an active pass.
    TimeSpan expireTime() const;
    bool badgeActive() const { return _uiModel->isBadgeVisible(); }
    bool isHighlighted() const {
        return _navigator->IsElementHighlighted(UIElementIdFactory::BattlePassSingleButton());
    }

    // Opens the pass, or shows why that is not possible.
    void ShowWindow() const;

private:
    String GetClosedHint() const;

    std::shared_ptr<MetaModel> _meta;
    const BattlePassRules& _rules;
    Ref<BattlePassFeatureConfigRef> _config;
    std::shared_ptr<MetaNavigator> _navigator;
    ShowBattlePassWindow _showWindow;
    ShowTextHint _showHint;
    std::shared_ptr<ILocalization> _localization;
    std::shared_ptr<BattlePassUIModel> _uiModel;
    const Mvvm::ValueQuery<std::optional<BattlePassId>> _activePass;
    const Mvvm::ValueQuery<Ref<BattlePassRef>> _battlePassRef;
};
DESCRIBED(BattlePassSingleButtonViewModel)

} // namespace Kvd::BattlePass::Presentation
