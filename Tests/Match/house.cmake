house(TESTS USES Match/* Tests/Support)
