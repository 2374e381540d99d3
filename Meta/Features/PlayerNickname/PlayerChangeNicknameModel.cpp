#include "PlayerNickname/PlayerChangeNicknameModel.h"

#include "Diagnostics/Log.h"
#include "Rules/MetaScopeEntry.h"
#include "Server/OfflineServer/OfflineServerHandlers.h"

namespace Kvd::Features::PlayerNickname {

namespace ServerProtocol::Datapackets {

DESCRIBE(ChangeNicknameParametersDto, FIELDS(newNickname))
DESCRIBE(ChangeNicknameResponseDto, FIELDS(status))

} // namespace ServerProtocol::Datapackets

using namespace ServerProtocol::Datapackets;

constexpr const char* ChangeNicknameCommand = "changeNickname";

static const OfflineServerHandlers handlers([](OfflineServer& server) {
    server.handlers.Add<ChangeNicknameParametersDto>(
        ChangeNicknameCommand, [](PlayRules& rules, const auto& parameters) {
        rules.Get<PlayerNicknameRules>().ChangeNickname(parameters.newNickname);
        rules.Update();
        return ChangeNicknameResponseDto();
    });
});

static const MetaScopeEntry playerChangeNicknameModelRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<PlayerChangeNicknameModel>(); });

Async<ChangeNicknameStatus> Model::PlayerChangeNicknameModel::ChangeNickname(String newNickname) {
    const ChangeNicknameStatus status = co_await Change(std::move(newNickname));
    // The time has gone on again.
    if (status == ChangeNicknameStatus::Success) _meta->NotifyChanged();
    co_return status;
}

Async<ChangeNicknameStatus> Model::PlayerChangeNicknameModel::Change(String newNickname) {
    auto& rules = _meta->rules.Get<PlayerNicknameRules>();
    const ChangeNicknameStatus status = rules.CanChangeNickname(newNickname);
    if (status != ChangeNicknameStatus::Success) co_return status;

    const Disposable transaction = _listener->BeginTransaction();
    const auto answer = co_await _server->Send<ChangeNicknameResponseDto>(
        ChangeNicknameCommand, ChangeNicknameParametersDto{newNickname});
    if (answer.status != ChangeNicknameStatus::Success) {
        LOG(Error, "Server ChangeNickname responded with status {0}",
            TypeOf<ChangeNicknameStatus>().NameOf(int64_t(answer.status)));
        co_return answer.status;
    }
    rules.ChangeNickname(newNickname);
    _meta->RequestRulesUpdate();
    co_return answer.status;
}

} // namespace Kvd::Features::PlayerNickname
