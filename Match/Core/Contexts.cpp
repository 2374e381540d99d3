#include "Core/Contexts.h"

Contexts::Contexts() {
    const auto ids = std::make_shared<EntityIdFactory>();
    events.entityIdFactory = game.entityIdFactory = hUD.entityIdFactory = ids;
    modifiers.entityIdFactory = singleton.entityIdFactory = vfx.entityIdFactory = ids;
}
Contexts::~Contexts() = default;

std::array<EntityContextBase*, 9> Contexts::AllContexts() {
    return {&effects, &events, &game, &hUD, &modifiers, &sfx, &singleton, &vfx, &view};
}

void Contexts::Reset() {
    for (EntityContextBase* context : AllContexts()) context->Reset();
}
