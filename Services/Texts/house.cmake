house(USES Services/Environment)
