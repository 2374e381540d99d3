house(TESTS USES Engine/* Tests/UiSupport)
