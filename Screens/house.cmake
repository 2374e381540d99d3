house(USES Packages/FrametimeAnalyzer Shell)
