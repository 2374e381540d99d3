#pragma once
#include "Rules/Protocol/CheatTemplatesDto.h"
#include "Rules/Protocol/IServerProtocolTransport.h"

namespace Kvd::Features::CheatTemplates::Model {

// Named game states that the server keeps for testers. A failure of the transport fails the task; the status of a
// response is not examined.
class CheatTemplatesModel final {
public:
    explicit CheatTemplatesModel(std::shared_ptr<IServerProtocolTransport> transport)
        : _transport(std::move(transport)) {}

    // Returns their names.
    Async<List<String>> GetTemplates() const { return ListNames(_transport); }
    Async<> ApplyTemplate(String name) const {
        return Send(_transport, Commands::applyTemplate, ServerProtocol::ApplyTemplateParametersDto{name});
    }
    Async<> CreateTemplate(String name) const {
        return Send(_transport, Commands::createTemplate, ServerProtocol::CreateTemplateParametersDto{name});
    }
    Async<> DeleteTemplate(String name) const {
        return Send(_transport, Commands::deleteTemplate, ServerProtocol::DeleteTemplateParametersDto{name});
    }
    Async<> DeleteAll() const {
        return Send(_transport, Commands::deleteAllTemplates, ServerProtocol::DeleteAllTemplatesParametersDto());
    }

private:
    using Commands = ServerProtocol::CheatTemplatesServerCommands;

    static Async<List<String>> ListNames(std::shared_ptr<IServerProtocolTransport> transport) {
        const auto response = co_await transport->Send<ServerProtocol::GetTemplatesResponseDto>(
            Commands::getTemplates, ServerProtocol::GetTemplatesParametersDto());
        List<String> names;
        for (const auto& info : response.list) names.Add(info.name);
        co_return names;
    }
    static Async<> Send(std::shared_ptr<IServerProtocolTransport> transport, String command, Any parameters) {
        co_await transport->Send<ServerProtocol::DefaultTemplatesResponseDto>(command, std::move(parameters));
    }

    std::shared_ptr<IServerProtocolTransport> _transport;
};

} // namespace Kvd::Features::CheatTemplates::Model
