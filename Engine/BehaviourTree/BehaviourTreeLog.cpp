#include "BehaviourTree/BehaviourTreeLog.h"

#include "Tasks/MainThread.h"
#include "Types/Describe.h"

namespace Engine::BehaviourTreeLog {

DESCRIBE(MessageType, VALUES(Error, Assert, Warning, Log, Exception))

static std::vector<std::shared_ptr<std::function<void(const Message&)>>> listeners;

Disposable AddListener(std::function<void(const Message& message)> listener) {
    listeners.push_back(std::make_shared<decltype(listener)>(std::move(listener)));
    return Disposable([added = listeners.back()] { std::erase(listeners, added); });
}

void Report(const Message& message) {
    if (listeners.empty() && message.type != MessageType::Warning && message.type != MessageType::Log)
        ReportUnhandled(std::make_exception_ptr(InvalidOperationException(message.text)));
    for (const auto& listener : std::vector(listeners)) (*listener)(message);
}

} // namespace Engine::BehaviourTreeLog
