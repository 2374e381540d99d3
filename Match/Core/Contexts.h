#pragma once
#include "Core/EffectsContext.h"
#include "Core/EventsContext.h"
#include "Core/GameContext.h"
#include "Core/HUDContext.h"
#include "Core/ModifiersContext.h"
#include "Core/SfxContext.h"
#include "Core/SingletonContext.h"
#include "Core/VfxContext.h"
#include "Core/ViewContext.h"

// The entity contexts that hold all data of one match.
struct Contexts {
    Contexts();
    ~Contexts();

    // Returns all contexts, sorted by name.
    std::array<EntityContextBase*, 9> AllContexts();
    // Destroys all entities, and restarts the ids of every context at 0.
    void Reset();

    EffectsContext effects;
    EventsContext events;
    GameContext game;
    HUDContext hUD;
    ModifiersContext modifiers;
    SfxContext sfx;
    SingletonContext singleton;
    VfxContext vfx;
    ViewContext view;
};
