house(USES Debug/DamageCheck Debug/Overlays Debug/ScriptedPlayer Debug/TestScenes Match/Run Packages/Startup)
