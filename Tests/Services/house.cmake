house(TESTS USES Packages/Utils Services/* Tests/TestGame)
