#pragma once
#include "Core/RunData/GameplayState.h"
#include "Files/Preferences.h"
#include "Services/StatePacker.h"

namespace Kvd::Meta {

// Keeps the unfinished run in the preferences, so that it can be resumed or paid after the program was killed.
class GameplaySave final {
public:
    using StatePacker = Features::StatePacking::Utils::StatePacker;

    GameplaySave(std::shared_ptr<Preferences> preferences, std::shared_ptr<StatePacker> statePacker)
        : _preferences(std::move(preferences)), _statePacker(std::move(statePacker)) {}

    void Save(const ::Gameplay::GameplayState& state) const;
    // Returns nullptr without a save, and for one of another version or whose rooms have changed.
    // A damaged save is deleted and logged.
    std::shared_ptr<::Gameplay::GameplayState> Load() const;
    void Clear() const;

private:
    const std::shared_ptr<Preferences> _preferences;
    const std::shared_ptr<StatePacker> _statePacker;
};

} // namespace Kvd::Meta
