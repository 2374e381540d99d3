#include "BuildLogComparer/BuildLogComparer.h"
#include "Files/Files.h"

// Writes the files of a content folder with their sizes, which `roomfall --compare-builds` compares with another
// build's.
int main(int count, char** arguments) {
    if (count != 3) {
        fputs("Usage: asset-lister CONTENT LOG\n", stderr);
        return 2;
    }
    try {
        const String folder = arguments[1];
        Map<String, int64_t> sizes;
        for (const String& path : Files::Below(folder))
            sizes.Add(path.Substring(folder.Length() + 1), Files::Size(path));
        Files::Write(arguments[2], BuildLogComparer::Core::DescribeAssets(sizes).View());
        return 0;
    } catch (const Exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
