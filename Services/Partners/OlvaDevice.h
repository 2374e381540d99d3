#pragma once
#include "Partners/IPartnerSdk.h"
#include "Tasks/Cancellation.h"
#include "Types/DateTime.h"

namespace Kvd::Features::Olva {

enum class OLVAIDFATrackingAuthorizationStatus : int32_t { NotDetermined, Restricted, Denied, Authorized };

// What the publisher's SDK knows about the device.
class OlvaDeviceWrapper final {
public:
    explicit OlvaDeviceWrapper(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}

    // The advertising id; absent until an authorization was requested.
    const String& IDFA() const { return _idfa; }
    // Never asks: this platform has no such dialog, and tracking counts as authorized.
    bool ShouldRequestAuthorization() const { return false; }
    Async<OLVAIDFATrackingAuthorizationStatus> RequestAuthorization(CancellationToken token) {
        token.ThrowIfCancellationRequested();
        _idfa = Read("getAdvertisingId");
        co_return OLVAIDFATrackingAuthorizationStatus::Authorized;
    }

    String GetCountry() const { return Read("getCountry"); }
    String GetModel() const { return Read("getModel"); }
    String GetPlatform() const { return "Android"; }

private:
    String Read(const char* method) const { return OLVA::TextOf(_sdk->Call(OLVA::Modules::Device, method)); }

    std::shared_ptr<IPartnerSdk> _sdk;
    String _idfa;
};
using IOlvaDevice = OlvaDeviceWrapper;

} // namespace Kvd::Features::Olva

using Kvd::Features::Olva::IOlvaDevice;
