#include "Services/SavedStateFile.h"

#include "Files/Files.h"

namespace Kvd::ServerProtocol::Offline {

// Before the text, as older games have it.
constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";

std::shared_ptr<GameState> SavedStateFile::Load() const {
    if (!Files::Exists(_path)) return nullptr;
    try {
        return _codec->Decode(ReadJson());
    } catch (const IOException&) {
        throw; // there may be nothing wrong with the save
    } catch (const std::exception&) {
        const std::exception_ptr reason = std::current_exception();
        throw InvalidDataException(
            "The saved game can't be read. It is kept as " + Files::KeepAside(_path) + ".", reason);
    }
}

std::optional<DateTime> SavedStateFile::CreationTime() const {
    if (!Files::Exists(_path)) return {};
    const JSON::Node state = JSON::Node::Parse(ReadJson());
    const JSON::Node* time = state.Members().Find("creationTime");
    return DateTime::FromUnixMilliseconds(time ? time->Integer() : 0);
}

std::string SavedStateFile::ReadJson() const {
    const Bytes bytes = _cryptographer->Decrypt(Files::Read(_path));
    std::string_view json = bytes;
    if (json.starts_with(ByteOrderMark)) json.remove_prefix(ByteOrderMark.size());
    return std::string(json);
}

void SavedStateFile::Save(const GameState& state) const {
    Files::Write(_path, _cryptographer->Encrypt(std::string(ByteOrderMark) + _codec->Encode(state)));
}

} // namespace Kvd::ServerProtocol::Offline
