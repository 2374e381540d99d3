#pragma once
#include "Match/EffectsContext.h"
#include "Match/EventsContext.h"
#include "Match/GameContext.h"
#include "Match/HUDContext.h"
#include "Match/ModifiersContext.h"
#include "Match/SfxContext.h"
#include "Match/SingletonContext.h"
#include "Match/VfxContext.h"
#include "Match/ViewContext.h"

// The data of one match.
struct Contexts {
    Contexts();
    ~Contexts();

    // In the order of their names.
    std::array<EntityContextBase*, 9> AllContexts();
    // Destroys all entities; every context counts from 0 again.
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
