#pragma once
#include "Files/Preferences.h"
#include "Partners/IPartnerSdk.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::Facebook {

// The social network's SDK. Events are dropped while it is not initialized.
class FBWrapper final : public IDisposable, public std::enable_shared_from_this<FBWrapper> {
public:
    FBWrapper(std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<Preferences> preferences);
    void Dispose() override { _pauses.Dispose(); }

    void Init();
    bool IsInitialized() const { return Call("isInitialized").Bool(); }
    String AppId() const { return OLVA::TextOf(Call("appId")); }

    void Login();
    void Logout();
    bool IsLoggedIn() const { return Call("isLoggedIn").Bool(); }

    void LogAppEvent(const String& name, std::optional<float> valueToSum = {}, OLVA::Node parameters = nullptr);
    void LogPurchase(float amount, const String& currency, OLVA::Node parameters = nullptr);
    void LogCreditSpends(float amount, const String& currencyId, const String& serviceId);

private:
    template<class... A> OLVA::Node Call(const char* method, A&&... arguments) const {
        return _sdk->Call(OLVA::Modules::Facebook, method, std::forward<A>(arguments)...);
    }
    void OnInitialized();
    void OnPause(bool isPaused);

    std::shared_ptr<IPartnerSdk> _sdk;
    std::shared_ptr<Preferences> _preferences;
    Disposable _pauses;
};
using IFacebook = FBWrapper;

} // namespace Kvd::Facebook

using Kvd::Facebook::IFacebook;
