house(USES Meta/Server Services/Clocks Services/Environment)
