#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::Meta::Rules {

// A message from the rules to the server that runs them. The offline server has no use for any.
struct IPendingMessage {
    virtual ~IPendingMessage() = default;

    DateTime creationTime;
};

// The messages published since the rules were made, in order: rules.Get<PendingMessages>() Not used by the game.
class PendingMessages {
public:
    explicit PendingMessages(PlayRules&) {}

    void Publish(std::shared_ptr<const IPendingMessage> message) { _messages.Add(std::move(message)); }
    const List<std::shared_ptr<const IPendingMessage>>& GetPendingMessages() const { return _messages; }

private:
    List<std::shared_ptr<const IPendingMessage>> _messages;
};

} // namespace Kvd::Meta::Rules
