house(TESTS USES Screens Tests/TestGame Tests/UiSupport)
