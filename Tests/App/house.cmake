house(TESTS CONTENT SHARDS 16 USES App/Composition Debug/* Tests/Backend Tests/FormerSaves Tests/UiSupport)
