house(USES App/Session Screens)
