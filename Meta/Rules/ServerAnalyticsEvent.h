#pragma once
#include "Rules/PendingMessages.h"
#include "Types/Any.h"

namespace Kvd::Features::Analytics::Rules {

// An analytics event of rules that run on a server. They publish it as a pending message. Not used by the game.
struct ServerAnalyticsEvent final : Meta::Rules::IPendingMessage {
    String name, st1, st2, st3, st4, v;
    Map<String, Any> additional;
};

} // namespace Kvd::Features::Analytics::Rules
