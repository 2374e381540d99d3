#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::Features::PlayerAnalytics::Rules {

// What is remembered of the player for reports alone, and the run that was paid last.
class PlayerAnalyticsRules {
public:
    explicit PlayerAnalyticsRules(PlayRules& rules) : _state(rules.state) {}

    int32_t GetItemEquipMetaDialogState() const;
    int32_t GetMetaBannerState() const;
    String GetLastRunId() const;

    void SetItemEquipMetaDialogState(int32_t state);
    void SetMetaBannerState(int32_t state);
    void SetLastRunId(const String& runId);

private:
    Tracked<AnalyticsPlayerState> _state;
};

} // namespace Kvd::Features::PlayerAnalytics::Rules

using Kvd::Features::PlayerAnalytics::Rules::PlayerAnalyticsRules;
