/*
 * Drives the landing button of the pass. Two queries over the meta model supply the active pass
 * and the pass to display, which can differ: before a season starts there may be a next pass to
 * show but no active one. A press opens the active pass or, failing that, explains the reason in a
 * hint.
 */
#include "Screens/BattlePass/BattlePassSingleButtonViewModel.h"

#include "Records/GameConfig.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Screens/LiveEvents/FirstOf.h"
#include "Shell/Common/TextFormatUtils.h"

namespace Kvd::BattlePass::Presentation {

// The volatile properties depend on more than the meta model's version: the time left runs with
// the clock, and the highlight comes from the navigator.
DESCRIBE(BattlePassSingleButtonViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(battlePassRef, icon, isLocked, isAnyActivePassExists, timerActive, expireTime,
        badgeActive, isHighlighted) ACTIONS(ShowWindow) VOLATILE(expireTime, isHighlighted))

BattlePassSingleButtonViewModel::BattlePassSingleButtonViewModel(std::shared_ptr<MetaModel> meta,
    std::shared_ptr<MetaNavigator> navigator, ShowBattlePassWindow showWindow, ShowTextHint showHint,
    std::shared_ptr<ILocalization> localization, std::shared_ptr<BattlePassUIModel> uiModel)
    : _meta(std::move(meta)), _rules(_meta->rules.Get<BattlePassRules>()),
      _config(_meta->rules.configRef.battlePassFeatureConfig), _navigator(std::move(navigator)),
      _showWindow(std::move(showWindow)), _showHint(std::move(showHint)), _localization(std::move(localization)),
      _uiModel(std::move(uiModel)), _activePass([this] { return FirstOf(_rules.GetActiveBattlePassIds()); }, _meta),
      _battlePassRef([this] {
          const bool isShown = _meta->rules.conditionRules.IsMet(_config->showOnLandingCondition);
          return isShown ? _rules.GetCurrentOrNextBattlePassRef() : nullptr;
      }, _meta) {}

String BattlePassSingleButtonViewModel::icon() const {
    const Ref<BattlePassRef> pass = battlePassRef();
    // The common icon covers both no pass and a pass whose record has no icon.
    return pass && !pass->icon.IsNullOrEmpty() ? pass->icon : "Sprites/Reviews";
}

TimeSpan BattlePassSingleButtonViewModel::expireTime() const {
    const std::optional<BattlePassId>& id = _activePass.value();
    return id ? _rules.GetTimeLeftUntilExpire(*id) : TimeSpan();
}

void BattlePassSingleButtonViewModel::ShowWindow() const {
    // An active pass is not enough: while the feature is locked, the press still ends in the hint.
    if (const std::optional<BattlePassId> id = _activePass.value(); id && _rules.IsFeatureAvailable())
        _showWindow(*id, {}, nullptr).Detach();
    else
        _showHint(GetClosedHint());
}

String BattlePassSingleButtonViewModel::GetClosedHint() const {
    // Checked first, so a locked feature is given as the reason even when a season is due.
    if (!_rules.IsFeatureAvailable()) return _localization->GetStringSafe(_config->lidFeatureLocked);
    // Read once, so that the search for the next period and the time left use the same instant.
    const DateTime now = _meta->rules.utcTime();
    const Ref<SchedulePeriodRef> next =
        battlePassRef() ? ScheduleRules::GetNextPeriodRef(*battlePassRef()->scheduleRef, now) : nullptr;
    if (!next) return _localization->GetStringSafe(_config->lidNoAnyBattlePassActive);
    return _localization->GetStringSafe(_config->lidStartsInTimer)
        .Replace("{" + _config->timerAlias + "}",
            TextFormatUtils::FormatTimeLeftShort(next->startDateTime - now, *_localization));
}

} // namespace Kvd::BattlePass::Presentation
