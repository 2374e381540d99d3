#pragma once
#include "Types/String.h"

namespace Engine {

// Where the program keeps its files.
struct Folders {
    String data;    // the player's progress
    String config;  // the player's settings
    String cache;   // what can be fetched or made again
    String content; // what the program came with; only read

    // Those of the user who runs the program, private to him and named after it.
    static Folders OfUser(const String& program);
    // The content lies beside the program, or beside a folder that the program lies in.
    static String FindContent();

    // Those in use. The program sets them once, before anything else starts; a test or tool sets its own.
    static const Folders& Current();
    static void SetCurrent(Folders folders);
};

} // namespace Engine
