#pragma once
#include "Core/Components/Cutscenes.h"
#include "Core/Contexts.h"
#include "Timeline/Director.h"

// A cutscene is a director in the scene of a room. Each has an entity, which its triggers mark to play it.
namespace Kvd::Features::Gameplay::Cutscenes {

// The names of tracks that are bound to the hero's doll, and to the bot whose spawn starts the cutscene.
constexpr std::string_view PlayerDollTrack = "PlayerDoll", SpawnedBotTrack = "SpawnedBotAnimator";

// Creates the entity, and binds the director's unbound tracks. Logs a warning for each that stays unbound.
GameEntity CreateCutsceneEntity(Contexts& contexts, Engine::Director& director);
// Returns none when the director has no entity.
GameEntity FindCutsceneByDirector(GameContext& game, const Engine::Director* director);
// Returns nullptr when the director has been destroyed.
Engine::Director* GetDirector(GameEntity cutscene);
bool IsCutscenePlaying(GameEntity cutscene);

// Releases the event that the cutscene holds back. Returns whether there was one.
bool ResumeDelayedCutsceneEvents(EventsContext& events, GameEntity cutscene);
// Returns whether the cutscene of this trigger may play, and records that it has. An empty key always may.
bool CheckAndMarkCutscene(SingletonContext& singleton, const String& triggerKey);

void AddBindingBreadcrumb(SingletonContext& singleton, const Engine::Director& director, const Track& track);

} // namespace Kvd::Features::Gameplay::Cutscenes
