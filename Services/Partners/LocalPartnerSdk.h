#pragma once
#include "Partners/IPartnerSdk.h"

namespace OLVA {

// Stands in for the partner SDKs on a desktop. It passes the age gate, needs no consent, takes the country from the
// locale, answers "not available" for support and sign-in, and sends nothing anywhere.
class LocalPartnerSdk : public IPartnerSdk {
protected:
    Node Invoke(const String& module, const String& method, const NodeList& arguments, SdkCallback callback) override;

private:
    bool _isServiceStarted = false;
    SdkCallback _signIn;
};

} // namespace OLVA
