house(TESTS USES Tests/TestGame)
