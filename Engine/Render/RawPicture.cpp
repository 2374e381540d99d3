#include "Render/RawPicture.h"

#include "Files/ByteSource.h"
#include "Files/Files.h"

namespace Engine {

using Size = std::array<int32_t, 2>; // the width and the height come first

void SaveRawPicture(const Picture& picture, const String& path) {
    const Size size{picture.width, picture.height};
    std::string content(reinterpret_cast<const char*>(&size), sizeof size);
    content.append(reinterpret_cast<const char*>(picture.pixels.data()), picture.pixels.size());
    Files::Write(path, content);
}

Picture LoadRawPicture(const String& path) {
    FileSource file(path);
    Size size;
    file.ReadFully({reinterpret_cast<char*>(&size), sizeof size});
    const auto [width, height] = size;
    if (width < 1 || height < 1 || Files::Size(path) != int64_t(sizeof size) + int64_t{4} * width * height)
        throw InvalidDataException("The picture " + path + " is damaged: it does not have its size.");
    Picture picture{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    file.ReadFully({reinterpret_cast<char*>(picture.pixels.data()), picture.pixels.size()});
    return picture;
}

} // namespace Engine
