#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Rooms.h"

enum class Direction : int32_t { North, East, South, West, Front, Back, Left, Right };

namespace Portable::Reference::Gameplay::Director {

enum class SpawnType : int32_t { Player, Side, Enter, Exit, Predefined, SideCenter };

enum class Visibility : int32_t { All, Visible, Invisible };

enum class WaveStartConditionOp : int32_t { OR, AND };

// What a room can play.
struct BaseScenarioRef : EntityRef {
    List<String> botCharacterEntityPaths;                 // not used
    Map<Ref<BotAssemblyRef>, int32_t> botCountInAllWaves; // number of bots of each kind
    List<Ref<BotSkinRef>> botSkinRefs;
    bool generic = false; // made of generic bots, which a template replaces

    // Do any of its bots have shields?
    virtual bool HasShields() const = 0;
    // Returns the number of bots in all waves.
    virtual int32_t CountBots() const = 0;

protected:
    BaseScenarioRef() = default;
};

// A scenario with waves of its own.
struct ScenarioRef : BaseScenarioRef {
    int32_t areaMax = 0;
    int32_t areaMin = 0;
    bool preWandering = false; // bots wander about before they notice the player
    String tag;
    List<Ref<WaveRef>> waves;

    bool HasShields() const override;
    int32_t CountBots() const override;
};

// Plays another scenario with some of its bots replaced.
struct TemplateScenarioRef : BaseScenarioRef {
    Ref<ScenarioRef> baseScenario;
    Map<Ref<BotAssemblyRef>, Ref<BotAssemblyRef>> replacements; // bots that are not named stay
    String tag;                                                 // instead of the other scenario's

    bool HasShields() const override { return baseScenario->HasShields(); }
    int32_t CountBots() const override { return baseScenario->CountBots(); }
};

// Starts when its conditions are met, all of them or any, as the operation says.
struct WaveRef : EntityRef {
    float deadEnemiesPercentage = 0; // percent of the previous wave that must be dead
    List<Ref<SpawnRef>> deadSpawns;  // all their bots have come and died
    float distancePercentage = 0; // percent of the way through the level that the hero must have gone; 0 needs nothing
    WaveStartConditionOp op{};
    Ref<WaveRef> previousWave;
    List<Ref<SpawnRef>> repeatableSpawns; // in stages, as long as the wave lasts
    List<Ref<SpawnRef>> spawns;
    float timeAfterPrevWaveStart = 0; // seconds from the start of the previous wave to this one
    float timeAfterRoomStart = 0;     // seconds from the start of the room to the wave; below 0 needs nothing
};

// Bots that come in a wave: which, how many, when and where.
struct SpawnRef : EntityRef {
    Ref<BotAssemblyRef> bot;
    int32_t count = 0;                  // number of bots; in each stage when it repeats
    int32_t limit = 0;                  // most stages when it repeats; 0 is no limit
    String pointTags;                   // with commas between them; "all" allows every spawn point
    bool preferInitialZoneSize = false; // too few points: ignore the visibility before the zone grows
    Ref<ElementalShieldRef> shieldRef;
    float spawnDelay = 0; // in seconds from the start of the wave
    // Their meaning depends on the type; the functions below interpret them.
    String spawnParam1;
    String spawnParam2;
    String spawnParam3;
    String spawnParam4;
    String spawnParam5;
    String spawnParam6;
    String spawnParam7;
    float spawnPeriod = 0;         // each bot waits a random time up to this many seconds
    int32_t spawnRepeatPeriod = 0; // seconds from one stage to the next
    SpawnType spawnType{};
    int32_t spawnedLimit = 0; // the next stage waits until fewer bots than this are left
    Visibility visibility{};  // whether the player may, must or must not see the spawn points

    // The side of the room, or the middle of one, where the bots appear.
    Direction GetDirection() const { return _direction; }
    float GetWidth() const { return _width; }
    float GetLength() const { return _length; }
    float GetGapPercentage() const { return _gapPercentage; }
    float GetCenterShift() const { return _centerShift; }
    // The part of a ring around the player where the bots appear, in metres and degrees; the rotation counts from where
    // he looks.
    float GetMinRadius() const { return _minRadius; }
    float GetMaxRadius() const { return _maxRadius; }
    float GetRotation() const { return _rotation; }
    float GetAngle() const { return _angle; }
    // Names of the predefined spawn zones; absent for other types.
    const List<String>& GetSpawnZoneNames() const { return _spawnZoneNames; }
    // Heights apply to every kind of spawn.
    float GetHeight() const { return _height; }
    float GetHeightShift() const { return _heightShift; }
    const List<String>& GetPointTags() const { return _pointTags; }
    // Does the spawn accept every spawn point?
    bool GetPointTagAll() const { return _havePointTagAll; }

    void CacheReference() override;

private:
    void ParseSideParams();
    void ParsePredefinedParams();
    float ParseSpawnParam(const char* name, const String& text) const;

    Direction _direction{};
    float _width = 0, _length = 0, _gapPercentage = 0, _centerShift = 0;
    float _minRadius = 0, _maxRadius = 0, _rotation = 0, _angle = 0;
    float _height = 0, _heightShift = 0;
    List<String> _spawnZoneNames = nullptr, _pointTags;
    bool _havePointTagAll = false;
};

// How spawns find their points. A zone with too few grows in steps up to the limits.
struct ScenarioCommonConfigRef : EntityRef {
    float angleLimit = 0;
    float enterZoneHeight = 0;
    float enterZoneLength = 0;
    float enterZoneWidth = 0;
    float exitZoneHeight = 0;
    float exitZoneLength = 0;
    float exitZoneWidth = 0;
    int32_t extensionSteps = 0;
    float heightLimit = 0;
    float lengthLimit = 0;
    float maxRadiusLimit = 0;
    float minRadiusLimit = 0;
    float spawnDeathZoneMobR = 0;    // no points so near to living bots
    float spawnDeathZonePlayerR = 0; // no points so near to the player
    float spawnRandomR = 0;          // how far from its point a bot may appear
    int32_t spawnRandomTries = 0;
    float widthLimit = 0;
};

} // namespace Portable::Reference::Gameplay::Director
