#include "Files/Zip.h"

#include "Files/Files.h"
#include "Types/Set.h"

#include <zip.h>

namespace Engine {

namespace {

using Source = std::unique_ptr<zip_source_t, void (*)(zip_source_t*)>;
using Archive = std::unique_ptr<zip_t, void (*)(zip_t*)>;

Source InMemory(std::string_view bytes) {
    return {zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr), zip_source_free};
}

Archive Open(const Source& source, int flags) {
    // The archive frees the source as well.
    zip_source_keep(source.get());
    Archive archive(zip_open_from_source(source.get(), flags, nullptr), zip_discard);
    if (archive) return archive;
    zip_source_free(source.get());
    throw InvalidDataException("The data is no ZIP archive.");
}

// 1 January 1980, the earliest date that an archive can hold.
constexpr zip_uint16_t FirstDay = 1 << 5 | 1;

// Counts its bytes off `left`, which all files of an archive share.
class EntrySource : public ByteSource {
public:
    EntrySource(const Archive& archive, zip_uint64_t index, size_t& left)
        : _file(zip_fopen_index(archive.get(), index, 0), zip_fclose), _left(left) {
        if (!_file) Refuse();
    }

    size_t Read(std::span<char> buffer) override {
        const zip_int64_t count = zip_fread(_file.get(), buffer.data(), buffer.size());
        if (count < 0) Refuse();
        if (size_t(count) > _left) throw InvalidDataException("The files of the ZIP archive are too large.");
        _left -= count;
        return count;
    }

private:
    [[noreturn]] static void Refuse() { throw InvalidDataException("A file in the ZIP archive is damaged."); }

    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> _file;
    size_t& _left;
};

void ReadFiles(
    const Source& source, size_t limit, const std::function<void(const String& name, ByteSource& file)>& take) {
    const Archive opened = Open(source, ZIP_RDONLY | ZIP_CHECKCONS);
    Set<String> names;
    const zip_int64_t count = zip_get_num_entries(opened.get(), 0);
    for (zip_int64_t i = 0; i < count; i++) {
        const char* stored = zip_get_name(opened.get(), i, 0);
        const String name = stored ? stored : "";
        if (name.EndsWith("/")) continue;
        Files::CheckName(name);
        if (!names.Add(name)) throw InvalidDataException("The ZIP archive has two files named " + name + ".");
        EntrySource file(opened, i, limit);
        take(name, file);
    }
}

[[noreturn]] void Fail(const Archive& archive) {
    throw IOException("Can't write a ZIP archive: " + String(zip_strerror(archive.get())));
}

} // namespace

Bytes WriteZip(const Map<String, Bytes>& files) {
    // The library writes nothing when there are no files; this is the last record of an archive, which is always there.
    if (files.IsEmpty()) return "PK\5\6" + Bytes(18, 0);
    const Source target = InMemory("");
    Archive archive = Open(target, ZIP_TRUNCATE);
    for (const auto& [name, bytes] : files) {
        Files::CheckName(name);
        Source file = InMemory(bytes);
        const zip_int64_t index = zip_file_add(archive.get(), name.CString(), file.get(), ZIP_FL_ENC_UTF_8);
        if (index < 0) Fail(archive);
        file.release(); // now the archive's
        if (zip_file_set_dostime(archive.get(), index, 0, FirstDay, 0) != 0) Fail(archive);
    }
    if (zip_close(archive.get()) != 0) Fail(archive);
    archive.release();
    zip_stat_t written;
    if (zip_source_stat(target.get(), &written) != 0 || zip_source_open(target.get()) != 0) throw std::bad_alloc();
    Bytes result(written.size, 0);
    zip_source_read(target.get(), result.data(), result.size());
    zip_source_close(target.get());
    return result;
}

Map<String, Bytes> ReadZip(std::string_view archive, size_t limit) {
    // The library takes nothing at all for an archive without files.
    if (archive.empty()) throw InvalidDataException("The ZIP archive is empty.");
    Map<String, Bytes> files;
    ReadFiles(InMemory(archive), limit,
        [&](const String& name, ByteSource& file) { files.Add(name, file.ReadToEnd(limit)); });
    return files;
}

void ReadZipFile(
    const String& path, size_t limit, const std::function<void(const String& name, ByteSource& file)>& take) {
    if (Files::Size(path) == 0) throw InvalidDataException("The ZIP archive is empty.");
    ReadFiles({zip_source_file_create(path.CString(), 0, -1, nullptr), zip_source_free}, limit, take);
}

} // namespace Engine
