#pragma once
#include "PlayerNickname/PlayerNicknameRules.h"
#include "Rules/MetaModel.h"
#include "Rules/RulesExecutionListener.h"

namespace Kvd::Features::PlayerNickname {

namespace ServerProtocol::Datapackets {

struct ChangeNicknameParametersDto {
    String newNickname;
};
DESCRIBED(ChangeNicknameParametersDto)

struct ChangeNicknameResponseDto {
    ChangeNicknameStatus status{};
};
DESCRIBED(ChangeNicknameResponseDto)

} // namespace ServerProtocol::Datapackets

namespace Model {

using ServerProtocol::Datapackets::ChangeNicknameStatus;

// Gives the player another name, unless the server refuses it, such as one that another player has.
class PlayerChangeNicknameModel {
public:
    PlayerChangeNicknameModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<IServerProtocolTransport> server,
        std::shared_ptr<IRulesExecutionListener> listener)
        : _meta(std::move(meta)), _server(std::move(server)), _listener(std::move(listener)) {}

    // Changes the name; can't be cancelled, as what the server accepts must be done here, too.
    Async<ChangeNicknameStatus> ChangeNickname(String newNickname);

private:
    Async<ChangeNicknameStatus> Change(String newNickname);

    std::shared_ptr<MetaModel> _meta;
    std::shared_ptr<IServerProtocolTransport> _server;
    std::shared_ptr<IRulesExecutionListener> _listener;
};

} // namespace Model

} // namespace Kvd::Features::PlayerNickname

using Kvd::Features::PlayerNickname::Model::PlayerChangeNicknameModel;
