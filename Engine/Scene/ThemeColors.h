#pragma once
#include "Types/Color.h"
#include "Types/Handle.h"
#include "Types/Map.h"

namespace Engine {

// Named colours for templates and rich text. The program's palette is the content file Theme/Colors.json:
//
//     { "brass": "#D9A441" }
class ThemeColors final : public EngineObject {
public:
    static constexpr const char* Path = "Theme/Colors";

    ThemeColors() = default;
    explicit ThemeColors(const String& path);

    // Parses "#D9A441", a web name or a name of the program's palette. An opacity may follow: "brass 40%".
    static std::optional<Color> TryParseColor(std::string_view text);

    Map<String, Color> colors;
};
DESCRIBED(ThemeColors)

} // namespace Engine
