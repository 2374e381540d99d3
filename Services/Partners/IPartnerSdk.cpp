#include "Partners/IPartnerSdk.h"

#include "Tasks/MainThread.h"
#include "Text/Format.h"

namespace OLVA {

NodeList IPartnerSdk::Clone(const NodeList& values) {
    NodeList copy;
    for (const Node& value : values) copy.Add(value.Clone());
    return copy;
}

SdkCallback IPartnerSdk::OnMainThread(SdkCallback callback) {
    return [callback = std::make_shared<SdkCallback>(std::move(callback))](
               const String& method, const NodeList& arguments) {
        MainThread::Post([callback, method, arguments = Clone(arguments)] { (*callback)(method, arguments); });
    };
}

const Node& MemberOf(const Node& record, std::string_view name) {
    static const Node null;
    const Node* const member = record.IsNull() ? nullptr : record.Members().Find(name);
    return member ? *member : null;
}

String TextOf(const Node& value) { return value.IsNull() ? "" : value.Text(); }

std::optional<OLVAError> OLVAError::From(const Node& error) {
    if (error.IsNull()) return {};
    const Node& domain = MemberOf(error, "getDomain");
    return OLVAError{static_cast<int32_t>(error["getErrorCode"].Integer()), TextOf(MemberOf(error, "getErrorText")),
        domain.IsNull() ? "games.tarnhill.olva" : domain.Text()};
}

String ToText(const OLVAError& error) { return Format("{0} {1}: {2}", error.Domain, error.Code, error.Description); }

} // namespace OLVA
