#include "Rules/ClientGameAnalytics.h"

#include "Rules/Runs/ILevelAnalytics.h"

namespace Kvd::Analytics {

std::shared_ptr<ILevelAnalytics> IClientGameAnalytics::StartLevelAnalytics(AnalyticsLevelData&&) {
    return std::make_shared<ILevelAnalytics>();
}

} // namespace Kvd::Analytics
