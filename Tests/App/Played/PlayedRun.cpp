#include "App/Played/PlayedRun.h"

#include "Records/BotAttacks.h"
#include "Records/Campaign.h"
#include "Records/Projectiles.h"
#include "Text/Format.h"

PlayedRun::DamageByAttack PlayedRun::Count(const Gameplay::RunDataManager& data) {
    DamageByAttack damage;
    for (const auto& [source, amount] : data.damageStatistics) {
        const Ref<EntityRef> record = source.botAttack ? Ref<EntityRef>(source.botAttack) : source.damageSourceRef;
        damage.GetOrAdd(record ? record->id.id : String("?")) += amount;
    }
    return damage;
}

void PlayedRun::Watch(const Gameplay::RunDataManager& data, const HealthComponent& life) {
    constexpr size_t framesInASecond = 30;
    if (data.roomIndex != std::exchange(_room, data.roomIndex)) {
        _damageBefore = damage;
        _minutesBefore = minutes;
        _second.clear();
    }
    region = data.regionRef->id.id;
    roomCount = data.roomRefs.Count();
    roomsPassed = data.roomIndex;
    revives = data.revivesUsed.Count();
    minutes = data.timeInGameplaySeconds.ToDouble() / 60;
    minutesInRoom = minutes - _minutesBefore;

    _second.push_back(Count(data));
    if (_second.size() > framesInASecond) _second.pop_front();
    damage = _damageBefore;
    float now = 0, most = 0;
    String attack = "?";
    for (const auto& [name, amount] : _second.back()) {
        const float* before = _second.front().Find(name);
        const float recent = (amount - (before ? *before : 0)) / life.maxHealth;
        damage += amount / life.maxHealth;
        now += recent;
        if (recent > most) std::tie(most, attack) = std::pair(recent, name);
    }
    if (now > worstSecond) std::tie(worstSecond, worstAttack) = std::pair(now, attack);

    const bool died = life.health <= 0 && !_isDead;
    _isDead = life.health <= 0;
    isWon = data.isGameplayFinished && data.lastRoomEndReason == RoomEndReasonTypes::Passed;
    if (!died) return;
    const auto killer = data.mainCharacterKillerBotAttackRef;
    const auto zone = data.mainCharacterKillerDamageZoneRef;
    killers = killers + Format("{0} in room {1} ", killer ? killer->id.id : zone ? zone->id.id : attack, _room + 1);
}

String PlayedRun::Header() {
    return "| region | result | rooms | minutes | in the last | power | improvements | energy | damage | worst second "
           "| revives | brass | killed by |\n|---|---|---|---|---|---|---|---|---|---|---|---|---|";
}

String PlayedRun::Row() const {
    return Format("| {0} | {1} | {2} | {3:F1} | {4:F1} | {5} | {6} | {7} | {8:F1} | {9:P0} {10} | {11} | {12} | {13}|",
        region, isWon ? "won" : "lost", roomsPassed + isWon, minutes, minutesInRoom, power, improvements, energy,
        damage, worstSecond, worstAttack, revives, brass, killers);
}
