house(USES Meta/Features/EventsCalendar Meta/Features/Leaderboards)
