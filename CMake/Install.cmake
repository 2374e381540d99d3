# cmake --install: the game with its content in lib/roomfall, and a link to it in bin.
set(home lib/roomfall)
install(TARGETS roomfall DESTINATION ${home})
install(CODE "
    set(prefix \"\$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}\")
    execute_process(COMMAND cp --recursive --dereference \"${content}\" \"\${prefix}/${home}\" COMMAND_ERROR_IS_FATAL ANY)
    file(REMOVE_RECURSE \"\${prefix}/${home}/Content/StaticData\")
    execute_process(COMMAND chmod --recursive a+rX \"\${prefix}/${home}/Content\" COMMAND_ERROR_IS_FATAL ANY)
    file(MAKE_DIRECTORY \"\${prefix}/bin\")
    file(CREATE_LINK ../${home}/roomfall \"\${prefix}/bin/roomfall\" SYMBOLIC)")

# The licences of the fonts, the only works of others that the game brings along. Libraries are those of the system.
install(FILES /usr/share/doc/fonts-roboto-unhinted/copyright DESTINATION share/doc/roomfall RENAME Roboto.copyright)
install(FILES /usr/share/doc/fonts-league-spartan/copyright DESTINATION share/doc/roomfall RENAME LeagueSpartan.copyright)
