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
