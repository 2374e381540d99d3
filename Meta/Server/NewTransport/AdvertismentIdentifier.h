#pragma once
#include "Tasks/Async.h"

namespace Kvd::Fyr::Meta::Protocol {

// Asks the device for the id by which advertisers know the player; none when he does not want to be tracked.
struct RequestAdvertisingId : std::function<Async<String>()> {
    using function::function;
};

// The id by which advertisers know this player or, without one, his device.
class AdvertismentIdentifier {
public:
    AdvertismentIdentifier(const RequestAdvertisingId& request, String deviceId)
        : _request(request()), _deviceId(std::move(deviceId)) {}

    // The device's advertising id; empty as long as the device has not answered.
    String idfa() const { return _request.IsCompleted() && !_request.Error() ? _request.Result() : ""; }
    const String& idfv() const { return _deviceId; }
    String value() const { return idfa().IsNullOrEmpty() ? idfv() : idfa(); }

private:
    Async<String> _request;
    String _deviceId;
};

} // namespace Kvd::Fyr::Meta::Protocol
