house(USES App/Analytics)
