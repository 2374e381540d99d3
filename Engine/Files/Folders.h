#pragma once
#include "Types/String.h"

namespace Engine {

// Where the program keeps its files.
struct Folders {
    String data;    // the player's progress
    String config;  // the player's settings
    String cache;   // what can be fetched or made again
    String content; // what the program came with; only read

    // Returns the user's private XDG folders for the program, and creates them.
    static Folders OfUser(const String& program);
    // Returns the Content folder beside the program, or beside one of its parent folders.
    static String FindContent();

    // The folders in use. The program sets them once at its start; tests and tools set their own.
    static const Folders& Current();
    static void SetCurrent(Folders folders);
};

} // namespace Engine
