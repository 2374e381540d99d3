#pragma once
#include "Core/Components/Characters.h"
#include "Core/RunData/RunDataManager.h"

#include <deque>

// What a run was like for its player. Damage is counted in full healths.
struct PlayedRun {
    PlayedRun() = default;
    PlayedRun(PlayedRun&&) = default;

    // Follows the run. To be called in each frame in which the hero is in a room, until the result has been shown.
    void Watch(const Gameplay::RunDataManager& data, const HealthComponent& life);

    // A row of a table in Markdown.
    String Row() const;
    static String Header();

    String region = "", killers = "";
    int32_t roomsPassed = 0, roomCount = 0, revives = 0;
    int32_t power = 0, improvements = 0;   // before the run
    int64_t energy = 0, brass = 0;         // before the run, and earned by it
    double minutes = 0, minutesInRoom = 0; // of the run, and of its last room
    float damage = 0;
    float worstSecond = 0; // the most damage within a second
    String worstAttack = "";
    bool isWon = false;

private:
    using DamageByAttack = Map<String, float>;

    static DamageByAttack Count(const Gameplay::RunDataManager& data);

    std::deque<DamageByAttack> _second; // of the frames since a second ago
    float _damageBefore = 0;            // in earlier rooms
    double _minutesBefore = 0;
    int32_t _room = -1;
    bool _isDead = false;
};
