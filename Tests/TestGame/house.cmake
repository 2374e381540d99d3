house(USES Meta/Server Tests/Support)
