#pragma once
#include "Partners/IPartnerSdk.h"
#include "Streams/Subject.h"

namespace Kvd {

// Signs the player in with the platform's game service.
class PlayGameServices final {
public:
    explicit PlayGameServices(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}

    // Returns the player's id there; absent when the sign-in fails.
    Async<String> SignIn();

private:
    void Init();

    std::shared_ptr<IPartnerSdk> _sdk;
    Subject<String> _signedIn;
    bool _isInitialized = false;
};

// Measures the memory that the process uses.
class NativeUtils final {
public:
    explicit NativeUtils(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}

    int64_t GetCurrentMemoryBytes();

private:
    std::shared_ptr<IPartnerSdk> _sdk;
    bool _isSampling = false;
};

} // namespace Kvd
