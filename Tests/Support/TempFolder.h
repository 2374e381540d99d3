#pragma once
#include "Files/Files.h"

#include <cstdlib>

namespace Tests {

// An empty folder of the test's own, gone at its end. It lies in memory, where nothing waits for a disk.
class TempFolder {
public:
    TempFolder() {
        char name[] = "/dev/shm/test-XXXXXX";
        if (!mkdtemp(name)) throw Engine::IOException("There is no folder for the test.");
        _path = name;
    }
    ~TempFolder() { Engine::Files::Remove(_path); }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    const Engine::String& Path() const { return _path; }
    Engine::String operator/(std::string_view name) const { return _path + "/" + name; }

    // The names of all files in it, with a blank between them.
    Engine::String Names() const {
        Engine::List<Engine::String> names;
        for (const Engine::String& path : Engine::Files::Below(_path)) names.Add(path.Substring(_path.Length() + 1));
        return Engine::String::Join(" ", names);
    }

private:
    Engine::String _path;
};

} // namespace Tests
