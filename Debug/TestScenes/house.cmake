house(USES Debug/Preview Debug/Utilities Match/Run Screens)
