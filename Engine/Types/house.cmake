house(LIBRARIES backtrace)
