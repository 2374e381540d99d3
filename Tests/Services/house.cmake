house(TESTS USES Packages/Graphics Packages/Utils Services/* Tests/TestGame)
