#include "Records/Scenarios.h"

#include "Text/Format.h"
#include "Text/Parse.h"
#include "Types/Describe.h"

DESCRIBE(Direction, VALUES(North, East, South, West, Front, Back, Left, Right))

namespace Portable::Reference::Gameplay::Director {

bool ScenarioRef::HasShields() const {
    const auto isShielded = [](Ref<SpawnRef> spawn) { return bool(spawn->shieldRef); };
    return std::ranges::any_of(waves, [&](Ref<WaveRef> wave) {
        return std::ranges::any_of(wave->spawns, isShielded) || std::ranges::any_of(wave->repeatableSpawns, isShielded);
    });
}

int32_t ScenarioRef::CountBots() const {
    int32_t count = 0;
    for (const auto& [bot, ofKind] : botCountInAllWaves) count += ofKind;
    return count;
}

void SpawnRef::CacheReference() {
    switch (spawnType) {
    case SpawnType::Player:
        _minRadius = ParseSpawnParam("spawnParam1", spawnParam1);
        _maxRadius = ParseSpawnParam("spawnParam2", spawnParam2);
        _rotation = ParseSpawnParam("spawnParam3", spawnParam3);
        _angle = ParseSpawnParam("spawnParam4", spawnParam4);
        break;
    case SpawnType::Side: ParseSideParams(); break;
    case SpawnType::SideCenter:
        ParseSideParams();
        _centerShift = ParseSpawnParam("spawnParam5", spawnParam5);
        break;
    case SpawnType::Predefined: ParsePredefinedParams(); break;
    case SpawnType::Enter:
    case SpawnType::Exit: break;
    default: throw ArgumentOutOfRangeException("spawnType");
    }
    _height = ParseSpawnParam("spawnParam6", spawnParam6);
    _heightShift = ParseSpawnParam("spawnParam7", spawnParam7);
    if (!pointTags.IsNull()) _pointTags = pointTags.Split(",", true);
    _havePointTagAll = _pointTags.Count() == 1 && _pointTags[0] == "all";
}

void SpawnRef::ParseSideParams() {
    const String text = spawnParam1.Trim();
    std::optional<int64_t> direction = TypeOf<Direction>().ValueOf(text);
    if (!direction) direction = TryParse<int32_t>(text);
    if (!direction)
        throw Exception(
            Format("Cannot parse spawnParam1=\"{0}\" to {1} for spawnRef.id = {2}", spawnParam1, "Direction", id.id));
    _direction = static_cast<Direction>(*direction);
    _width = ParseSpawnParam("spawnParam2", spawnParam2);
    _length = ParseSpawnParam("spawnParam3", spawnParam3);
    _gapPercentage = ParseSpawnParam("spawnParam4", spawnParam4);
}

void SpawnRef::ParsePredefinedParams() {
    if (spawnParam1.IsNullOrEmpty())
        throw Exception(Format("spawnParam1 is empty for spawnRef.id = {0} of type = {1}", id.id, "Predefined"));
    _spawnZoneNames = spawnParam1.Split(",", true);
    if (_spawnZoneNames.IsEmpty())
        throw Exception(
            Format("No zone names found after parsing spawnParam1 = {0} for spawnRef.id = {1} of type = {2}",
                spawnParam1, id.id, "Predefined"));
}

float SpawnRef::ParseSpawnParam(const char* name, const String& text) const {
    if (const std::optional<float> number = TryParseLenientFloat(text)) return *number;
    throw Exception(Format("Cannot parse {0}=\"{1}\" to float for spawnRef.id = {2}", name, text, id.id));
}

DESCRIBE(SpawnType, VALUES(Player, Side, Enter, Exit, Predefined, SideCenter))
DESCRIBE(Visibility, VALUES(All, Visible, Invisible))
DESCRIBE(WaveStartConditionOp, VALUES(OR, AND))

DESCRIBE(BaseScenarioRef, BASE(EntityRef) FIELDS(botCharacterEntityPaths, botCountInAllWaves, botSkinRefs, generic))
DESCRIBE(ScenarioRef, BASE(BaseScenarioRef) FIELDS(areaMax, areaMin, preWandering, tag, waves))
DESCRIBE(TemplateScenarioRef, BASE(BaseScenarioRef) FIELDS(baseScenario, replacements, tag))
DESCRIBE(WaveRef, BASE(EntityRef) FIELDS(deadEnemiesPercentage, deadSpawns, distancePercentage, op, previousWave,
                      repeatableSpawns, spawns, timeAfterPrevWaveStart, timeAfterRoomStart))
DESCRIBE(SpawnRef, BASE(EntityRef) FIELDS(bot, count, limit, pointTags, preferInitialZoneSize, shieldRef, spawnDelay,
                       spawnParam1, spawnParam2, spawnParam3, spawnParam4, spawnParam5, spawnParam6, spawnParam7,
                       spawnPeriod, spawnRepeatPeriod, spawnType, spawnedLimit, visibility))
DESCRIBE(ScenarioCommonConfigRef,
    BASE(EntityRef) FIELDS(angleLimit, enterZoneHeight, enterZoneLength, enterZoneWidth, exitZoneHeight, exitZoneLength,
        exitZoneWidth, extensionSteps, heightLimit, lengthLimit, maxRadiusLimit, minRadiusLimit, spawnDeathZoneMobR,
        spawnDeathZonePlayerR, spawnRandomR, spawnRandomTries, widthLimit))

} // namespace Portable::Reference::Gameplay::Director
