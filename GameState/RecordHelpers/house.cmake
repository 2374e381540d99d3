house(USES GameState/Records Packages/Diagnostics Packages/Localization)
