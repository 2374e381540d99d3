house(TESTS CONTENT USES Debug/* Tests/UiSupport)
