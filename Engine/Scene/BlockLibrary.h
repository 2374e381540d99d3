#pragma once
#include "Text/Statement.h"
#include "Types/Handle.h"
#include "Types/Map.h"

namespace Engine {

// The lines of a model, palette, clip or sound, from its heading ("model Boiler") up to the next one.
struct Block {
    SourceLine heading;
    std::vector<SourceLine> lines;

    const String& Name() const { return heading.words[1]; }
};

// All blocks in the text files below a content folder, found by kind and name whichever file they are in. It never
// changes once it is read, so workers may read it.
class BlockLibrary final : public EngineObject {
public:
    // Reads the files that match a pattern such as "Models/*.model", in subfolders too.
    explicit BlockLibrary(const String& pattern);
    BlockLibrary() = default;

    // The shared libraries of the running application.
    static const BlockLibrary& Models();
    static const BlockLibrary& Sounds();

    // Returns every block of this kind and name, in the order of their files.
    std::span<const Block> FindAll(std::string_view kind, std::string_view name) const;
    // Returns the only such block. Throws a FormatException if there is none, or more than one.
    const Block& Get(std::string_view kind, std::string_view name) const;
    // Returns the only such block; a missing one is an error of the line that names it.
    const Block& Get(std::string_view kind, std::string_view name, const Statement& user) const;
    std::vector<String> Names(std::string_view kind) const;

private:
    void Add(std::vector<SourceLine> lines);

    Map<String, Map<String, std::vector<Block>>> _blocks; // by kind, then by name
};
DESCRIBED(BlockLibrary)

} // namespace Engine
