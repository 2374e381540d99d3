house(USES Debug/Cheats Debug/Overlays Match/Run)
