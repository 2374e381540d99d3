#include "Session/GameplaySave.h"

#include "BuildTag/BuildInfo.h"
#include "Diagnostics/Log.h"
#include "Records/Campaign.h"

namespace Kvd::Meta {

using ::Gameplay::GameplayState;

namespace {

constexpr const char* SaveKey = "UnfinishedSave";
constexpr const char* SaveVersionKey = "UnfinishedSave_GameStateVer";

// Returns whether the saved rooms are still those of the region. Throws for a negative index.
bool ValidateRoomIndex(const GameplayState& state) {
    if (state.startRoomIndex < 0 || state.roomIndex < 0) throw InvalidDataException("The room index is negative.");
    if (!state.regionRef) return false;
    const auto& rooms = state.regionRef->rooms;
    return state.startRoomIndex <= state.roomIndex && state.roomIndex < rooms.Count() &&
           rooms[state.startRoomIndex] == state.startRoomRef && rooms[state.roomIndex] == state.roomRef;
}

} // namespace

void GameplaySave::Save(const GameplayState& state) const {
    _preferences->SetText(SaveKey, _statePacker->Pack(state));
    _preferences->SetText(SaveVersionKey, EngineBuildSystem::BuildInfo::bundleVersion);
    _preferences->Save();
}

std::shared_ptr<GameplayState> GameplaySave::Load() const {
    const String text = _preferences->GetText(SaveKey);
    if (text.IsNullOrEmpty() || _preferences->GetText(SaveVersionKey) != EngineBuildSystem::BuildInfo::bundleVersion)
        return nullptr;
    try {
        auto state = std::make_shared<GameplayState>(_statePacker->Unpack<GameplayState>(text));
        return ValidateRoomIndex(*state) ? state : nullptr;
    } catch (const std::exception&) {
        LOG_AS(AppLogger, Error, "Failed to deserialize gameplay state: {0}", ErrorText(std::current_exception()));
        Clear();
        return nullptr;
    }
}

void GameplaySave::Clear() const {
    _preferences->Delete(SaveKey);
    _preferences->Delete(SaveVersionKey);
    _preferences->Save();
}

} // namespace Kvd::Meta
