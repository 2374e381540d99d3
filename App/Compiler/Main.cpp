#include "Compiler/ImpliedValues.h"
#include "Compiler/RepeatingSchedules.h"
#include "Files/Deflate.h"
#include "Files/Files.h"
#include "Reference/AuthoredRecords.h"
#include "Reference/Reference.h"

using namespace Kvd::Reference;

// Makes the static data that the game comes with out of the files that are written by hand.
int main(int count, char** arguments) {
    if (count < 2) {
        fputs("Usage: content-compiler BLOB [FILE...]\n", stderr);
        return 2;
    }
    try {
        std::vector<AuthoredFile> files;
        for (const char* path : std::span(arguments, count).subspan(2)) {
            AuthoredFile file(path, Files::Read(path));
            files.push_back(file.Name().EndsWith("/Schedules.json") ? ExpandRepeatingSchedules(file) : std::move(file));
        }
        const RecordMap records = ReadAuthoredRecords(files);
        FillImpliedValues(records);
        std::vector<const EntityRef*> all;
        for (const auto& [id, record] : records) all.push_back(record.get());
        const Bytes blob = WriteBlob(all);
        MemorySource source(blob);
        IReference::CreateFromStream(source); // what can't be loaded is not let out
        Files::Write(arguments[1], Deflate(blob));
        return 0;
    } catch (const Exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
