house(TESTS CONTENT USES Packages/Graphics Packages/Utils Services/* Tests/TestGame)
