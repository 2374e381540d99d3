#include "Scene/BlockLibrary.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(BlockLibrary)
static const AssetKind blockLibraryKind{Tag<BlockLibrary>()};

static constexpr std::string_view HeadingVerbs[] = {
    "model", "look", "palette", "clip", "scene", "sound", "instrument", "phrase"};

BlockLibrary::BlockLibrary(const String& pattern) {
    const String& content = Folders::Current().content;
    const List<String> folderAndEnding = pattern.Split("/*");
    for (const String& path : Files::Below(Files::PathBelow(content, folderAndEnding[0])))
        if (path.EndsWith(folderAndEnding[1]))
            Guard([&] { Add(SplitLines(path.Substring(content.Length() + 1), Files::Read(path))); });
}

const BlockLibrary& BlockLibrary::Models() {
    return Application::Get().GetAssets().Get<BlockLibrary>("Models/*.model");
}

const BlockLibrary& BlockLibrary::Sounds() {
    return Application::Get().GetAssets().Get<BlockLibrary>("Sounds/*.sound");
}

void BlockLibrary::Add(std::vector<SourceLine> lines) {
    Block* block = nullptr;
    for (SourceLine& line : lines) {
        if (std::ranges::count(HeadingVerbs, line.words[0].View())) {
            if (line.words.size() < 2) line.Fail("A " + line.words[0] + " needs a name.");
            block = &_blocks.GetOrAdd(line.words[0]).GetOrAdd(line.words[1]).emplace_back(Block{line});
        } else if (block) {
            block->lines.push_back(std::move(line));
        } else {
            line.Fail("The file must start with a heading, such as \"model Name\".");
        }
    }
}

std::span<const Block> BlockLibrary::FindAll(std::string_view kind, std::string_view name) const {
    const auto* ofKind = _blocks.Find(kind);
    const std::vector<Block>* found = ofKind ? ofKind->Find(name) : nullptr;
    return found ? *found : std::span<const Block>();
}

const Block& BlockLibrary::Get(std::string_view kind, std::string_view name) const {
    const std::span<const Block> found = FindAll(kind, name);
    if (found.empty()) throw FormatException(Format("There is no {0} {1}.", kind, name));
    if (const SourceLine& first = found[0].heading; found.size() > 1)
        found[1].heading.Fail(Format("The {0} {1} is already in {2}:{3}.", kind, name, first.file, first.number));
    return found[0];
}

const Block& BlockLibrary::Get(std::string_view kind, std::string_view name, const Statement& user) const {
    if (FindAll(kind, name).empty()) user.Fail(Format("There is no {0} {1}.", kind, name));
    return Get(kind, name);
}

std::vector<String> BlockLibrary::Names(std::string_view kind) const {
    std::vector<String> names;
    if (const auto* ofKind = _blocks.Find(kind))
        for (const auto& [name, blocks] : *ofKind) names.push_back(name);
    return names;
}

} // namespace Engine
