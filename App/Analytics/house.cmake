house(USES Match/Run Screens)
