house(TESTS CONTENT USES Shell Tests/TestGame Tests/UiSupport)
