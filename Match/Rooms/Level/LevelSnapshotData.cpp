/*
 * Turns a level snapshot into compact text and back. Writing goes from JSON through Brotli to
 * Base64, and reading undoes these steps in reverse order. The two string helpers know nothing of
 * snapshots and work on plain text.
 */
#include "Rooms/Level/LevelSnapshotData.h"

#include "Files/Brotli.h"
#include "Files/Encoding.h"
#include "Json/JSONCodec.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

DESCRIBE(LevelSnapshotDataRecord, FIELDS(path, pos_x, pos_z, rot_y))
DESCRIBE(LevelSnapshotData, FIELDS(Width, Height, Tiles, Walls, Roofs, Backs))

String LevelSnapshotCompression::ToCompressedString(const LevelSnapshotData& snapshot) {
    return BrotliCompressFromUTF8ToBase64(JSON::JSONCodec({.beautify = true}).Encode(snapshot));
}

LevelSnapshotData LevelSnapshotCompression::FromCompressedString(const String& text) {
    return JSON::JSONCodec().Decode<LevelSnapshotData>(BrotliDecompressFromBase64ToUTF8(text));
}

String LevelSnapshotCompression::BrotliCompressFromUTF8ToBase64(std::string_view text) {
    return ToBase64(CompressBrotli(text));
}

String LevelSnapshotCompression::BrotliDecompressFromBase64ToUTF8(std::string_view text) {
    // The limit is handed to the decompressor, so it takes effect before any JSON is decoded.
    return std::string_view(DecompressBrotli(FromBase64(text), MaxJsonBytes));
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
