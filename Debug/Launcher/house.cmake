house(USES Debug/ScriptedPlayer Match/Run Packages/Startup)
