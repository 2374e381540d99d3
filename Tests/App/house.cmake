house(TESTS USES App/Composition Debug/* Tests/UiSupport)
