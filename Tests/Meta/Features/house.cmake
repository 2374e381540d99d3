house(TESTS USES Meta/Features/* Tests/FormerSaves Tests/TestGame)
