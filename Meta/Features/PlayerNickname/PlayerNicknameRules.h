#pragma once
#include "Current/Player.h"
#include "Records/Player.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::PlayerNickname {

namespace ServerProtocol::Datapackets {

enum class ChangeNicknameStatus : int32_t {
    Success,
    NoChanges,
    NicknameEmpty,
    InvalidChars,
    NicknameIsTooLong,
    NicknameIsTooShort,
    ProfanityFilterFailed, // only a backend returns these two
    NicknameAlreadyTaken,
    InsufficientFunds,
    LockedByChangeIterationTask // too soon after the last change
};
DESCRIBED(ChangeNicknameStatus)

} // namespace ServerProtocol::Datapackets

namespace Rules {

using ServerProtocol::Datapackets::ChangeNicknameStatus;

// The name that others see. New players get one that is made up; to change it costs more each time.
class PlayerNicknameRules final : public IStartupRules {
public:
    explicit PlayerNicknameRules(PlayRules& rules);

    const String& GetNickname() const;
    const InventoryItemsPrice& GetChangeNicknamePrice() const { return CurrentIteration().price; }
    // Returns when the name can be changed again; none when time alone will not bring it.
    std::optional<DateTime> GetChangeNicknameUnlockDateTime() const;
    ChangeNicknameStatus CanChangeNickname(const String& newNickname) const;
    const LocalizedStringId& GetStatusLocalizedStringId(ChangeNicknameStatus status) const;

    void ChangeNickname(const String& newNickname);

private:
    void Start() override;
    String MakeNickname() const;
    const PlayerNicknameChangeIterationRef& CurrentIteration() const;
    void StartUnlockTask();

    PlayRules& _rules;
    const Ref<PlayerNicknameConfigRef> _config;
    Tracked<State::PlayerNicknameState> _state;
};

} // namespace Rules

} // namespace Kvd::Features::PlayerNickname

using Kvd::Features::PlayerNickname::Rules::PlayerNicknameRules;
