#pragma once
#include "Partners/IPartnerSdk.h"
#include "Streams/Subject.h"

namespace KvdTapjoy {

// The bridge to the offerwall's SDK. It has one placement at a time, and raises its events on the main thread.
class Tapjoy {
public:
    virtual ~Tapjoy() = default;

    // Sets the player's id; takes effect at the next Connect.
    void SetUserID(const String& id) { userId = id; }
    void SetDebugEnabled(bool isEnabled) { debug = isEnabled; }
    virtual void Connect(const String& key) = 0;

    virtual void RequestContent(const String& placement) = 0;
    virtual bool IsContentReady() const = 0;
    // Call only while the content is ready.
    virtual void ShowContent() = 0;

    const Subject<> OnConnectSuccess, OnConnectFailure, OnContentReady, OnContentDismiss;
    const Subject<String> OnRequestFailure; // with the SDK's message

protected:
    String userId = "";
    bool debug = false;
};

class TapjoyAndroid final : public Tapjoy, public std::enable_shared_from_this<TapjoyAndroid> {
public:
    static constexpr const char* Module = "korvend.Tapjoy.KvdTapjoy";
    static constexpr const char* PlacementModule = "com.tapjoy.TJPlacement";

    explicit TapjoyAndroid(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}

    void Connect(const String& key) override;
    void RequestContent(const String& placement) override;
    bool IsContentReady() const override;
    void ShowContent() override;

private:
    // Serves as the SDK's TJConnectListener and TJPlacementListener.
    OLVA::SdkCallback Listener();
    void OnCallback(const String& method, const OLVA::NodeList& arguments);

    const std::shared_ptr<IPartnerSdk> _sdk;
    String _placement; // of the last request
    bool _isPrepared = false;
};

} // namespace KvdTapjoy
