#include "Partners/OLVATracker.h"

#include "Diagnostics/Log.h"
#include "Text/ToText.h"

namespace OLVA {

static String ToJsonOrNull(NodeMap parameters) {
    return parameters.IsEmpty() ? String() : String(Node(std::move(parameters)).ToJson());
}

void OLVATracker::TrackEvent(const String& eventName, NodeMap parameters) {
    LOG(Debug, eventName);
    for (const auto& [name, value] : parameters)
        if (name.IsNull()) return LOG(Error, "Event parameters contain null key, please check yours parameters!");
    _sdk->Call(Modules::Tracker, "trackEvent", eventName, ToJsonOrNull(std::move(parameters)));
}

void OLVATracker::TrackAdRevenue(const String& monetizationNetwork, const String& mediationNetwork, double revenue,
    const String& currency, NodeMap parameters) {
    _sdk->Call(Modules::Tracker, "trackAdRevenue", monetizationNetwork, mediationNetwork, Engine::ToText(revenue),
        currency, ToJsonOrNull(std::move(parameters)));
}

} // namespace OLVA
