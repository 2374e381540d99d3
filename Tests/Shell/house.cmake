house(TESTS USES Shell Tests/TestGame Tests/UiSupport)
