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

// Returns the path of a content file: in the last mounted folder that has it, or else in the content folder. Throws
// when the name could lead out of the folder. Thread-safe.
String ContentFile(std::string_view name);

// Makes the files of a folder part of the content until it is unmounted.
void MountContent(const String& folder);
void UnmountContent(const String& folder);

} // namespace Engine
