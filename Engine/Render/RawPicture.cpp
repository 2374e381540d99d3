#include "Render/RawPicture.h"

#include "Files/ByteSource.h"
#include "Files/Files.h"
#include "Render/RawPictureSize.h"

#include <filesystem>
#include <fstream>

namespace Engine {

using Size = std::array<int32_t, 2>; // the width and the height come first

RawPicture RawPicture::Of(Picture picture) {
    auto& [width, height, pixels] = picture;
    const size_t row = size_t{4} * width;
    for (size_t upper = 0, lower = pixels.size(); upper + row < lower; upper += row) {
        lower -= row;
        std::swap_ranges(&pixels[upper], &pixels[upper] + row, &pixels[lower]);
    }
    return {width, height, std::move(pixels)};
}

void RawPicture::Save(const String& path) const {
    const Size size{width, height};
    std::filesystem::create_directories(Files::FolderOf(path).View());
    std::ofstream file(path.CString()); // Files::Write would wait for the disk, and the build saves hundreds
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.write(reinterpret_cast<const char*>(&size), sizeof size);
    file.write(reinterpret_cast<const char*>(pixels.data()), pixels.size());
}

static Size ReadSize(FileSource& file, const String& path) {
    Size size;
    file.ReadFully({reinterpret_cast<char*>(&size), sizeof size});
    const auto [width, height] = size;
    if (width < 1 || height < 1 || Files::Size(path) != int64_t(sizeof size) + int64_t{4} * width * height)
        throw InvalidDataException("The picture " + path + " is damaged: it does not have its size.");
    return size;
}

std::array<int32_t, 2> ReadRawPictureSize(const String& path) {
    FileSource file(path);
    return ReadSize(file, path);
}

RawPicture RawPicture::Load(const String& path) {
    FileSource file(path);
    const auto [width, height] = ReadSize(file, path);
    // In parts that stay in the processor's cache. To clear all of it before would take as long as to read it.
    const size_t size = size_t(width) * height * 4;
    RawPicture picture{width, height, {}};
    picture.pixels.reserve(size);
    std::array<char, 1 << 16> buffer;
    while (picture.pixels.size() < size) {
        const std::span part(buffer.data(), std::min(buffer.size(), size - picture.pixels.size()));
        file.ReadFully(part);
        picture.pixels.insert(picture.pixels.end(), part.begin(), part.end());
    }
    return picture;
}

} // namespace Engine
