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

// Returns the path of a content file: in the last mounted folder that has it, or else in the content folder. Throws
// when the name could lead out of the folder. Thread-safe.
String ContentFile(std::string_view name);

// Makes the files of a folder part of the content until it is unmounted.
void MountContent(const String& folder);
void UnmountContent(const String& folder);

} // namespace Engine
