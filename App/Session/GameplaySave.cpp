#include "Session/GameplaySave.h"

#include "BuildTag/BuildInfo.h"
#include "Diagnostics/Log.h"
#include "Records/Campaign.h"

namespace Kvd::Meta {

using ::Gameplay::GameplayState;

namespace {

constexpr const char* SaveKey = "UnfinishedSave";
constexpr const char* SaveVersionKey = "UnfinishedSave_GameStateVer";
constexpr const char* UnpaidKey = "UnfinishedSave_RunsBeforePayment";
constexpr const char* BackupPrefix = "Backup_";

} // namespace

bool GameplayStateValidator::ValidateRoomIndex(const GameplayState& state) {
    if (state.startRoomIndex < 0 || state.roomIndex < 0) throw InvalidDataException("The room index is negative.");
    if (!state.regionRef) return false;
    const auto& rooms = state.regionRef->rooms;
    return state.startRoomIndex <= state.roomIndex && state.roomIndex < rooms.Count() &&
           rooms[state.startRoomIndex] == state.startRoomRef && rooms[state.roomIndex] == state.roomRef;
}

void GameplaySave::Save(const GameplayState& state) const {
    _preferences->Delete(UnpaidKey);
    Write(state);
}

void GameplaySave::SaveBeforePayment(const GameplayState& state, int32_t startedRuns) const {
    _preferences->SetInt(UnpaidKey, startedRuns);
    Write(state);
}

bool GameplaySave::IsUnpaid(int32_t startedRuns) const { return _preferences->GetInt(UnpaidKey, -1) == startedRuns; }

void GameplaySave::Write(const GameplayState& state) const {
    _preferences->SetText(SaveKey, _statePacker->Pack(state));
    _preferences->SetText(SaveVersionKey, EngineBuildSystem::BuildInfo::bundleVersion);
    _preferences->Save();
}

std::shared_ptr<GameplayState> GameplaySave::Load(bool* isDamaged) const {
    const String text = _preferences->GetText(SaveKey);
    if (text.IsNullOrEmpty() || _preferences->GetText(SaveVersionKey) != EngineBuildSystem::BuildInfo::bundleVersion)
        return nullptr;
    try {
        auto state = std::make_shared<GameplayState>(_statePacker->Unpack<GameplayState>(text));
        return GameplayStateValidator::Validate(*state) ? state : nullptr;
    } catch (const std::exception&) {
        LOG_AS(AppLogger, Error, "Failed to deserialize gameplay state: {0}", ErrorText(std::current_exception()));
        Clear();
        if (isDamaged) *isDamaged = true;
        return nullptr;
    }
}

void GameplaySave::Store() const {
    if (!Copy("", BackupPrefix)) LOG_AS(AppLogger, Error, "Could not find or read gameplay save");
}

void GameplaySave::Restore() const {
    if (!Copy(BackupPrefix, "")) LOG_AS(AppLogger, Error, "Could not find or read gameplay save backup");
}

bool GameplaySave::Copy(const char* fromPrefix, const char* toPrefix) const {
    const String text = _preferences->GetText(String(fromPrefix) + SaveKey);
    const String version = _preferences->GetText(String(fromPrefix) + SaveVersionKey);
    if (text.IsNullOrEmpty() || version.IsNullOrEmpty()) return false;
    _preferences->SetText(String(toPrefix) + SaveKey, text);
    _preferences->SetText(String(toPrefix) + SaveVersionKey, version);
    _preferences->Save();
    return true;
}

void GameplaySave::DeleteSave() const {
    _preferences->Delete(UnpaidKey);
    _preferences->Delete(SaveKey);
    _preferences->Delete(SaveVersionKey);
    _preferences->Save();
}

} // namespace Kvd::Meta
