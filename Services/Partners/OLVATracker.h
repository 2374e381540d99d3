#pragma once
#include "Partners/IPartnerSdk.h"

namespace OLVA {

// Hands analytics events, advert revenue and metrics to the publisher's SDK.
class OLVATracker final {
public:
    explicit OLVATracker(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}

    // An event with an absent parameter name is dropped with an error in the log.
    void TrackEvent(const String& eventName, NodeMap parameters);
    void TrackAdRevenue(const String& monetizationNetwork, const String& mediationNetwork, double revenue,
        const String& currency, NodeMap parameters);
    // The metric is named by a number or by a text code.
    void AddMetric(Node idOrCode, int32_t value, int32_t level, int32_t objectId) {
        _sdk->Call(Modules::Metrics, "addMetric", std::move(idOrCode), value, level, objectId);
    }

private:
    std::shared_ptr<IPartnerSdk> _sdk;
};

} // namespace OLVA
