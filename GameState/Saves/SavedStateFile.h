#pragma once
#include "Saves/Cryptographer.h"
#include "Saves/OfflineSaveException.h"
#include "Saves/StateCodec.h"

namespace Kvd::ServerProtocol::Offline {

// The file that holds a player's state. It is encrypted, and replaced as a whole or not at all.
class SavedStateFile {
public:
    SavedStateFile(String path, std::shared_ptr<StateCodec> codec, std::shared_ptr<const Cryptographer> cryptographer)
        : _path(std::move(path)), _codec(std::move(codec)), _cryptographer(std::move(cryptographer)) {}

    // Returns the saved state, or nullptr when there is none. A damaged save gets another name, so that a new game does
    // not replace it; the error says which. When the file is out of reach, that is an IOException.
    std::shared_ptr<GameState> Load() const;
    // Gives the file another name and throws OfflineSaveException.
    [[noreturn]] void PutAside(OfflineSaveException::Kind kind, const std::exception_ptr& reason) const;
    // The state outlives the program at once. For some milliseconds, a power cut can still bring back the one before
    // it.
    void Save(const GameState& state) const;

    // Returns whether the key decrypts the save.
    bool IsOfThisKey() const;
    // When the player began, in UTC, for callers without static data; none when there is no save.
    std::optional<DateTime> CreationTime() const;
    // When the player was last here, in UTC; long ago for a save that can't be read.
    DateTime LastRequestTime() const;

private:
    DateTime ReadTime(std::string_view member) const;
    std::string ReadJson() const;

    String _path;
    std::shared_ptr<StateCodec> _codec;
    std::shared_ptr<const Cryptographer> _cryptographer;
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::SavedStateFile;
