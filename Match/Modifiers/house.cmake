house(USES Match/Combat)
