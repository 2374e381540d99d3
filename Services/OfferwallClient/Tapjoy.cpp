#include "OfferwallClient/Tapjoy.h"

namespace KvdTapjoy {

void TapjoyAndroid::Connect(const String& key) { _sdk->Call(Module, "Connect", key, userId, debug, Listener()); }

void TapjoyAndroid::RequestContent(const String& placement) {
    _placement = placement;
    _sdk->Call(PlacementModule, "requestContent", placement, Listener());
}

bool TapjoyAndroid::IsContentReady() const {
    return _isPrepared && _sdk->Call(PlacementModule, "isContentReady", _placement) == OLVA::Node(true);
}

void TapjoyAndroid::ShowContent() {
    if (_isPrepared) _sdk->Call(PlacementModule, "showContent", _placement);
}

OLVA::SdkCallback TapjoyAndroid::Listener() {
    return [bridge = weak_from_this()](const String& method, const OLVA::NodeList& arguments) {
        if (const auto self = bridge.lock()) self->OnCallback(method, arguments);
    };
}

// Rewards are never taken from the SDK on the device: they come from the server.
void TapjoyAndroid::OnCallback(const String& method, const OLVA::NodeList& arguments) {
    if (method == "onConnectSuccess") OnConnectSuccess.OnNext();
    if (method == "onConnectFailure") OnConnectFailure.OnNext();
    if (method == "onContentReady") {
        _isPrepared = true;
        OnContentReady.OnNext();
    }
    if (method == "onContentDismiss") {
        _isPrepared = false;
        OnContentDismiss.OnNext();
    }
    if (method == "onRequestFailure" && !_placement.IsNull())
        OnRequestFailure.OnNext(arguments.IsEmpty() ? "" : OLVA::TextOf(OLVA::MemberOf(arguments.Last(), "message")));
}

} // namespace KvdTapjoy
