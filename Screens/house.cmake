house(USES Engine/BehaviourTree Packages/FrametimeAnalyzer Shell)
