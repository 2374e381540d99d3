house(USES Debug/Overlays Debug/ScriptedPlayer Match/Run Packages/Startup)
