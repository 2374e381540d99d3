#include "Server/NewTransport/BKSTokenContainer.h"

#include "Files/Encoding.h"
#include "Json/Node.h"

namespace Kvd::NewTransport {

// A JSON Web Token: parts in a Base64 of their own, with points between them. The second one has the player's id.
String BKSTokenContainer::GetPlayerId() const {
    if (token.value().IsNullOrEmpty()) return {};
    try {
        const std::string_view text = token.value();
        const size_t start = text.find('.') + 1;
        std::string payload(text.substr(start, text.find('.', start) - start));
        std::ranges::replace(payload, '-', '+');
        std::ranges::replace(payload, '_', '/');
        payload.append((4 - payload.size() % 4) % 4, '=');
        const JSON::Node claims = JSON::Node::Parse(FromBase64(payload));
        return claims.Members().Get("cid").Text();
    } catch (const Exception&) {
        throw FormatException("The session token can't be read."); // without its text
    }
}

} // namespace Kvd::NewTransport
