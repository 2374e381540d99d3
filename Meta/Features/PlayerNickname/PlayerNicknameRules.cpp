#include "PlayerNickname/PlayerNicknameRules.h"

#include "Current/GameState.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Types/Utf8.h"

namespace Kvd::Features::PlayerNickname {

namespace ServerProtocol::Datapackets {

DESCRIBE(ChangeNicknameStatus,
    VALUES(Success, NoChanges, NicknameEmpty, InvalidChars, NicknameIsTooLong, NicknameIsTooShort,
        ProfanityFilterFailed, NicknameAlreadyTaken, InsufficientFunds, LockedByChangeIterationTask))

} // namespace ServerProtocol::Datapackets

namespace Rules {

using Arithmetics::Rules::RandomHelper;
using State::PlayerNicknameState;

namespace {

const MetaFeature<PlayerNicknameRules> playerNicknameFeature;

bool HasOnly(const String& text, const String& allowed) {
    const std::u16string characters = Utf8::ToUtf16(allowed);
    return Utf8::ToUtf16(text).find_first_not_of(characters) == std::u16string::npos;
}

} // namespace

PlayerNicknameRules::PlayerNicknameRules(PlayRules& rules)
    : _rules(rules), _config(rules.configRef.playerNicknameConfigRef), _state(rules.state) {}

const String& PlayerNicknameRules::GetNickname() const { return _rules.gameState->nickname; }

std::optional<DateTime> PlayerNicknameRules::GetChangeNicknameUnlockDateTime() const {
    if (!_state->unlockTask) return {};
    return _rules.taskRules.GetNextUpdateTime(*_state->unlockTask);
}

ChangeNicknameStatus PlayerNicknameRules::CanChangeNickname(const String& newNickname) const {
    using enum ChangeNicknameStatus;
    if (newNickname.IsNullOrEmpty()) return NicknameEmpty;
    if (newNickname.ToLower() == GetNickname().ToLower()) return NoChanges;
    if (!HasOnly(newNickname, _config->allowedNicknameSimbols)) return InvalidChars;
    const int32_t length = newNickname.Length();
    if (_config->maxNicknameLength > 0 && length > _config->maxNicknameLength) return NicknameIsTooLong;
    if (_config->minNicknameLength > 0 && length < _config->minNicknameLength) return NicknameIsTooShort;
    if (!_rules.taskRules.IsCompleted(_state->unlockTask)) return LockedByChangeIterationTask;
    return _rules.inventory.CanTake(GetChangeNicknamePrice()) ? Success : InsufficientFunds;
}

const LocalizedStringId& PlayerNicknameRules::GetStatusLocalizedStringId(ChangeNicknameStatus status) const {
    switch (status) {
    case ChangeNicknameStatus::Success: return _config->SuccessLid;
    case ChangeNicknameStatus::NoChanges: return _config->NoChangesLid;
    case ChangeNicknameStatus::NicknameEmpty: return _config->NicknameEmptyLid;
    case ChangeNicknameStatus::InvalidChars: return _config->NicknameContainsInvalidCharsLid;
    case ChangeNicknameStatus::NicknameIsTooLong: return _config->NicknameIsTooLongLid;
    case ChangeNicknameStatus::NicknameIsTooShort: return _config->NicknameIsTooShortLid;
    case ChangeNicknameStatus::ProfanityFilterFailed: return _config->ProfanityFilterFailedLid;
    case ChangeNicknameStatus::NicknameAlreadyTaken: return _config->NicknameAlreadyTakenLid;
    case ChangeNicknameStatus::InsufficientFunds: return _config->InsufficientFundsLid;
    case ChangeNicknameStatus::LockedByChangeIterationTask: return _config->LockedByChangeIterationTaskLid;
    }
    throw ArgumentOutOfRangeException("status");
}

void PlayerNicknameRules::ChangeNickname(const String& newNickname) {
    const ChangeNicknameStatus status = CanChangeNickname(newNickname);
    if (status != ChangeNicknameStatus::Success)
        throw InvalidOperationException(
            "ChangeNickname failed: " + TypeOf<ChangeNicknameStatus>().NameOf(int64_t(status)));
    _rules.inventory.Take(GetChangeNicknamePrice());
    _rules.gameState->nickname = newNickname;
    const int32_t last = _config->nicknameChangeIterations.Count() - 1;
    _state.Set(&PlayerNicknameState::iterationIndex, std::min(_state->iterationIndex + 1, last));
    StartUnlockTask();
}

void PlayerNicknameRules::Start() {
    if (!_config) return;
    if (GetNickname().IsNullOrEmpty()) {
        _rules.gameState->nickname = MakeNickname();
        _state.Set(&PlayerNicknameState::iterationIndex, 0);
    }
    // There may have been more of them once.
    const int32_t last = _config->nicknameChangeIterations.Count() - 1;
    _state.Set(&PlayerNicknameState::iterationIndex, std::min(_state->iterationIndex, last));
    if (!_state->unlockTask) StartUnlockTask();
}

String PlayerNicknameRules::MakeNickname() const {
    const std::u16string characters = Utf8::ToUtf16(_config->newNicknameSimbols);
    std::u16string nickname = Utf8::ToUtf16(_config->nicknamePrefix);
    int64_t pick = 0;
    for (int64_t step = 0; std::ssize(nickname) < _config->newNicknameLength; step++) {
        const int64_t seed = RandomHelper::CombineSeed(step, pick, _rules.utcTime().UnixMilliseconds());
        pick = RandomHelper::Range(0, std::ssize(characters), seed);
        nickname.push_back(characters[pick]);
    }
    return Utf8::FromUtf16(nickname);
}

const PlayerNicknameChangeIterationRef& PlayerNicknameRules::CurrentIteration() const {
    return *_config->nicknameChangeIterations[_state->iterationIndex];
}

void PlayerNicknameRules::StartUnlockTask() {
    _state.Set(&PlayerNicknameState::unlockTask, _rules.taskRules.Start(CurrentIteration().unlockTask));
}

} // namespace Rules

} // namespace Kvd::Features::PlayerNickname
