house(USES Packages/Bindings)
