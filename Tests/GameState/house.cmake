house(TESTS USES GameState/* Tests/FormerSaves Tests/SampleData Tests/Support)
