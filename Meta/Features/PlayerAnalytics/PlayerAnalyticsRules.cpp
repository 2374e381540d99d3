#include "PlayerAnalytics/PlayerAnalyticsRules.h"

#include "Current/Player.h"
#include "PlayerAnalytics/PlayerAnalyticsModel.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::PlayerAnalytics::Rules {

namespace {

const MetaFeature<PlayerAnalyticsRules, PlayerAnalyticsModel> playerAnalyticsFeature;

} // namespace

int32_t PlayerAnalyticsRules::GetItemEquipMetaDialogState() const { return _state->itemEquipMetaDialog; }
int32_t PlayerAnalyticsRules::GetMetaBannerState() const { return _state->metaBanner; }
String PlayerAnalyticsRules::GetLastRunId() const { return _state->lastRunId; }

void PlayerAnalyticsRules::SetItemEquipMetaDialogState(int32_t state) {
    _state.Set(&AnalyticsPlayerState::itemEquipMetaDialog, state);
}
void PlayerAnalyticsRules::SetMetaBannerState(int32_t state) { _state.Set(&AnalyticsPlayerState::metaBanner, state); }
void PlayerAnalyticsRules::SetLastRunId(const String& runId) { _state.Set(&AnalyticsPlayerState::lastRunId, runId); }

} // namespace Kvd::Features::PlayerAnalytics::Rules
