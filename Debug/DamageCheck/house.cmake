house(USES Debug/MetaCheats Match/Run)
