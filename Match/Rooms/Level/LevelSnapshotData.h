#pragma once
#include "Types/DescribeValues.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// A background piece, in the level root's space.
struct LevelSnapshotDataRecord {
    String path;
    float pos_x = 0, pos_z = 0;
    float rot_y = 0; // in degrees
};
DESCRIBED(LevelSnapshotDataRecord)

// One finished layout, from which the same level is built again without the generator. Every template path leads
// through a "Resources" folder, which stands for the content folder.
struct LevelSnapshotData {
    int32_t Width = 0, Height = 0;
    List<String> Tiles = nullptr; // row by row, each "path:quarter turns"
    List<String> Walls = nullptr; // clockwise from the north-west corner
    List<String> Roofs = nullptr; // exactly one
    List<LevelSnapshotDataRecord> Backs = nullptr;
};
DESCRIBED(LevelSnapshotData)

// The stored form of a snapshot: JSON, compressed with Brotli, in Base64.
struct LevelSnapshotCompression {
    static constexpr size_t MaxJsonBytes = 1 << 20;

    static String ToCompressedString(const LevelSnapshotData& snapshot);
    // Throws for damaged text, an unknown key, or more than MaxJsonBytes of JSON. The counts are checked when the level
    // is built.
    static LevelSnapshotData FromCompressedString(const String& text);

    static String BrotliCompressFromUTF8ToBase64(std::string_view text);
    static String BrotliDecompressFromBase64ToUTF8(std::string_view text);
};

} // namespace Kvd::Features::Gameplay::LevelGenerator
