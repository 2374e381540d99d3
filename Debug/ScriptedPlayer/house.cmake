house(USES Match/Run)
