house(TESTS CONTENT USES Screens Tests/TestGame Tests/UiSupport)
