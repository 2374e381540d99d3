house(TESTS SHARDS 8 USES App/Composition Debug/* Tests/Backend Tests/UiSupport)
