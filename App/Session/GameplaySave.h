#pragma once
#include "Core/RunData/GameplayState.h"
#include "Files/Preferences.h"
#include "Saves/StatePacker.h"

namespace Kvd::Meta {

// Keeps the unfinished run in the preferences, so that it can be resumed or paid after the program was killed.
class GameplaySave final {
public:
    using StatePacker = Features::StatePacking::Utils::StatePacker;

    GameplaySave(std::shared_ptr<Preferences> preferences, std::shared_ptr<StatePacker> statePacker)
        : _preferences(std::move(preferences)), _statePacker(std::move(statePacker)) {}

    void Save(const ::Gameplay::GameplayState& state) const;
    // Saves a run whose start the server has not confirmed yet, with the number of runs started before it.
    void SaveBeforePayment(const ::Gameplay::GameplayState& state, int32_t startedRuns) const;
    // Returns whether the save is that of a start which never reached the server, given the runs started by now.
    bool IsUnpaid(int32_t startedRuns) const;
    // Returns nullptr without a save, and for one of another version or whose rooms have changed.
    // A damaged save is deleted and logged, and `isDamaged` becomes true.
    std::shared_ptr<::Gameplay::GameplayState> Load(bool* isDamaged = nullptr) const;
    void Clear() const { DeleteSave(); }
    void DeleteSave() const;

    // Copy the save to a backup, and back. Without anything to copy, both log an error.
    void Store() const;
    void Restore() const;

private:
    void Write(const ::Gameplay::GameplayState& state) const;
    bool Copy(const char* fromPrefix, const char* toPrefix) const;

    const std::shared_ptr<Preferences> _preferences;
    const std::shared_ptr<StatePacker> _statePacker;
};

namespace GameplayStateValidator {

// Returns whether the saved rooms are still those of the region. Throws for a negative index.
bool ValidateRoomIndex(const ::Gameplay::GameplayState& state);
inline bool Validate(const ::Gameplay::GameplayState& state) { return ValidateRoomIndex(state); }

} // namespace GameplayStateValidator

} // namespace Kvd::Meta
