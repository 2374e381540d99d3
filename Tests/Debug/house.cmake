house(TESTS USES Debug/* Tests/UiSupport)
