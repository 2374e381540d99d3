house(USES Engine/Animation Engine/BehaviourTree Engine/Particles Match/Combat)
