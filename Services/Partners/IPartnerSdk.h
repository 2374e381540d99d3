#pragma once
#include "Json/Node.h"
#include "Tasks/Async.h"

namespace OLVA {

using Kvd::JSON::Node;
using Kvd::JSON::NodeList;
using Kvd::JSON::NodeMap;

// An object of the game that an SDK calls back, with the name of a method and its arguments.
using SdkCallback = std::function<void(const String& method, const NodeList& arguments)>;

// The one port to all partner SDKs. An SDK's record crosses it as a map from the names of its setters or getters to
// their values.
class IPartnerSdk {
public:
    virtual ~IPartnerSdk() = default;

    // Calls a method of a module and returns its result. The callback, which any thread may call, runs on the main
    // thread in the next frame.
    template<class... A> Node Call(const char* module, const char* method, A&&... arguments) {
        NodeList values;
        SdkCallback callback;
        const auto add = [&]<class T>(T&& argument) {
            if constexpr (std::invocable<T, const String&, const NodeList&>)
                callback = OnMainThread(std::forward<T>(argument));
            else
                values.Add(Node(std::forward<T>(argument)));
        };
        (add(std::forward<A>(arguments)), ...);
        return Invoke(module, method, values, std::move(callback));
    }

    // Returns whether this build contains the SDK of a module.
    bool HasModule(const char* module) { return Call(module, "isPresent") == Node(true); }

    // Like Call, for a method that answers once through a callback. Returns the arguments of that answer.
    template<class... A> Async<NodeList> Ask(const char* module, const char* method, A&&... arguments) {
        const Completion<NodeList> answer;
        Call(module, method, std::forward<A>(arguments)...,
            [answer](const String&, const NodeList& values) { answer.SetResult(Clone(values)); });
        return answer.Task();
    }

protected:
    // An answer through the callback must be given, or the callback be destroyed, on the main thread at last.
    virtual Node Invoke(
        const String& module, const String& method, const NodeList& arguments, SdkCallback callback) = 0;

private:
    static SdkCallback OnMainThread(SdkCallback callback);
    static NodeList Clone(const NodeList& values);
};

// The modules of the SDKs.
namespace Modules {
constexpr const char* Service = "games.tarnhill.olva.OLVService";
constexpr const char* ServerData = "games.tarnhill.olva.OLVAServerData";
constexpr const char* Coppa = "games.tarnhill.olva.coppa.OLVACOPPA";
constexpr const char* Gdpr = "games.tarnhill.olva.gdpr.OLVAGDPR";
constexpr const char* Users = "games.tarnhill.olva.OLVAUsers";
constexpr const char* Device = "games.tarnhill.olva.OLVADevice";
constexpr const char* Metrics = "games.tarnhill.olva.OLVAMetrics";
constexpr const char* Tracker = "games.tarnhill.olva.tracker.TrackerUtils";
constexpr const char* NotificationCenter = "games.tarnhill.olva.notifications.OLVANotificationCenter";
constexpr const char* Didomi = "games.tarnhill.olva.didomi.OLVADidomi";
constexpr const char* Support = "games.tarnhill.olva.support.OLVATarnhillSupport";
constexpr const char* PlayGames = "games.tarnhill.gpgsandroid.PlayGameServices";
constexpr const char* NativeUtils = "korvend.nativeutils.NativeUtils";
constexpr const char* Facebook = "Facebook";
} // namespace Modules

// Builds a record for an SDK: Record("setDebuggable", false, "setPushIcon", nullptr)
template<class... A> Node Record(A&&... namesAndValues) {
    Node values[] = {Node(std::forward<A>(namesAndValues))...};
    NodeMap members;
    for (size_t i = 0; i + 1 < sizeof...(A); i += 2) members.Add(values[i].Text(), std::move(values[i + 1]));
    return members;
}

// Returns a member of an SDK's record; null when the record is null or lacks it.
const Node& MemberOf(const Node& record, std::string_view name);
// Returns an empty text for null.
String TextOf(const Node& value);

struct OLVAError {
    int32_t Code = 0;
    String Description, Domain;

    // Returns none for null.
    static std::optional<OLVAError> From(const Node& error);
};
String ToText(const OLVAError& error);

} // namespace OLVA

using OLVA::IPartnerSdk;
