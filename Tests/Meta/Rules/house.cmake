# Without the real features: these tests have small ones of their own, under the same names.
house(TESTS USES Tests/TestGame)
