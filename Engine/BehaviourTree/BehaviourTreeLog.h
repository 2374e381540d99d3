#pragma once
#include "Streams/CompositeDisposable.h"
#include "Types/DescribeValues.h"

// Where behaviour trees report. Without a listener, an error goes to the handler of unhandled errors.
namespace Engine::BehaviourTreeLog {

enum class MessageType : int32_t { Error, Assert, Warning, Log, Exception };
DESCRIBED(MessageType)

struct Message {
    MessageType type;
    String tag; // the reporter's name; may be empty
    String text;
};

// The listener receives every message until the result is disposed.
Disposable AddListener(std::function<void(const Message& message)> listener);
void Report(const Message& message);

} // namespace Engine::BehaviourTreeLog
