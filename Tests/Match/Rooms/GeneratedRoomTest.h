#pragma once
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "LevelTest.h"
#include "Match/MatchTest.h"
#include "Pooling/GameObjectPool.h"
#include "Rooms/Level/LevelEnter.h"
#include "Rooms/Level/LevelExit.h"
#include "Rooms/Level/LevelGeneratorUtils.h"

// A match in a generated level, whose hero stands at the entrance.
struct GeneratedRoomTest : GeneratedLevels, MatchTest {
    void Enter(const String& tileSet, int64_t seed = 1) {
        Use(tileSet);
        request.enterDirection = Direction::South;
        Generate(seed);
        auto& level = match.Add<LevelDataComponent>(GetLevelTiles());
        level.levelEnter = application.FindComponents<LevelEnter>().at(0);
        level.levelExit = application.FindComponents<LevelExit>().at(0);
        std::tie(level.enterPositionTiles, level.enterDirection) = FindPositionAndDirection(*level.levelEnter);
        std::tie(level.exitPositionTiles, level.exitDirection) = FindPositionAndDirection(*level.levelExit);
        entrance = level.levelEnter->Object().transform.position();
        MoveHero(entrance);
        match.Add<DropTriggerWeightChangersComponent>();
        contexts.view.pool = contexts.singleton.services().gameObjectPool =
            std::make_shared<Kvd::Pooling::GameObjectPool>();
    }

    void MoveHero(Vector3 position) const { hero.Get<TransformComponent>().transform->transform.position(position); }
    void Play(float seconds) {
        for (int32_t frame = 0; frame < seconds * 50; frame++) {
            application.RunFrame(0.02);
            Pass(0.02f);
        }
    }
    template<class Component> int32_t Count() { return contexts.game.GetGroup<AllOf<Component>>().Count(); }

    Vector3 entrance;
};
