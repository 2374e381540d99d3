#include "Saves/SavedStateFile.h"

#include "Current/GameState.h"
#include "Files/AtomicFile.h"
#include "Files/Files.h"
#include "Json/Node.h"
#include "Tasks/Workers.h"
#include "Text/Parse.h"
#include "Types/Utf8.h"
#include "Versions/FormerVersions.h"

namespace Kvd::ServerProtocol::Offline {

using GameStateConversionSystem::Conversion::FormerVersions;

// Before the text, as older games have it.
constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";

// A flipped bit of the file garbles 16 bytes of the text. In the name of a member they would leave that member empty,
// but hardly any such bytes are UTF-8 without control characters.
static bool IsText(std::string_view json) {
    return Utf8::IsValid(json) && std::ranges::none_of(json, [](char unit) { return unit >= 0 && unit < ' '; });
}

// Throws if no game has written this version: a flipped bit has changed it, or the name of its member.
static bool IsNewerVersion(std::string_view json) {
    const auto numbers = [](const String& version) {
        std::vector<int32_t> parts;
        for (const String& part : version.Split(".")) parts.push_back(TryParse<int32_t>(part).value_or(0));
        return parts;
    };
    const JSON::Node state = JSON::Node::Parse(json);
    const JSON::Node* const version = state.Members().Find("version");
    if (version && version->Is<String>()) {
        const String text = version->Text();
        if (text == GameState::Version || FormerVersions().Contains(text)) return false;
        if (numbers(text) > numbers(GameState::Version)) return true;
    }
    throw InvalidDataException("The saved game has no known version.");
}

std::shared_ptr<GameState> SavedStateFile::Load() const {
    using Kind = OfflineSaveException::Kind;
    if (!Files::Exists(_path)) return nullptr;
    Kind fault = Kind::KeyMissing;
    try {
        const std::string json = ReadJson();
        fault = Kind::Damaged;
        if (!IsText(json)) throw InvalidDataException("The saved game is no text.");
        if (!IsNewerVersion(json)) return _codec->Decode(json);
    } catch (const IOException&) {
        throw; // there may be nothing wrong with the save
    } catch (const std::exception&) {
        PutAside(fault, std::current_exception());
    }
    throw OfflineSaveException(Kind::NewerVersion, "The saved game is that of a newer version.", _path);
}

void SavedStateFile::PutAside(OfflineSaveException::Kind kind, const std::exception_ptr& reason) const {
    const String kept = Files::KeepAside(_path);
    throw OfflineSaveException(kind, "The saved game can't be read. It is kept as " + kept + ".", kept, reason);
}

bool SavedStateFile::IsOfThisKey() const {
    try {
        return ReadJson().starts_with('{'); // a wrong key can also give garbage
    } catch (const InvalidDataException&) {
        return false;
    }
}

std::optional<DateTime> SavedStateFile::CreationTime() const {
    if (!Files::Exists(_path)) return {};
    return ReadTime("creationTime");
}

DateTime SavedStateFile::LastRequestTime() const {
    try {
        return ReadTime("lastRequestTime");
    } catch (const Exception&) {
        return {};
    }
}

DateTime SavedStateFile::ReadTime(std::string_view member) const {
    const JSON::Node state = JSON::Node::Parse(ReadJson());
    const JSON::Node* time = state.Members().Find(member);
    return DateTime::FromUnixMilliseconds(time ? time->Integer() : 0);
}

std::string SavedStateFile::ReadJson() const {
    const Bytes bytes = _cryptographer->Decrypt(Files::Read(_path));
    std::string_view json = bytes;
    if (json.starts_with(ByteOrderMark)) json.remove_prefix(ByteOrderMark.size());
    return std::string(json);
}

void SavedStateFile::Save(const GameState& state) const {
    AtomicFile file(_path);
    file.Write(_cryptographer->Encrypt(std::string(ByteOrderMark) + _codec->Encode(state)));
    file.Replace();
    // A second wait for the disk would cost the main thread a frame. A disk that fails here fails at the next file,
    // too.
    Workers::Run([] {
        try {
            AtomicFile::SyncFolders();
        } catch (const IOException&) {
        }
    }).Detach();
}

} // namespace Kvd::ServerProtocol::Offline
