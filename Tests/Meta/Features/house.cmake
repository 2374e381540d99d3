house(TESTS CONTENT SHARDS 4 USES Meta/Features/* Tests/FormerSaves Tests/TestGame)
