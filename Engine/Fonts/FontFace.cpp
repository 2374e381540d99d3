#include "Fonts/FontFace.h"

#include "Files/Files.h"
#include "Fonts/DistanceField.h"
#include "Fonts/GlyphAtlas.h"

#include <harfbuzz/hb.h>

namespace Engine {

namespace {

constexpr float PixelsPerEm = 64;
// Glyphs are measured in these units.
constexpr int32_t UnitsPerEm = 1 << 14;
constexpr float MissingWidth = 0.6f; // in ems

// In ems.
using Outline = std::vector<OutlineEdge>;

float InEms(float units) { return units / UnitsPerEm; }
Vector2 Point(float x, float y) { return {InEms(x), InEms(y)}; }

void LineTo(hb_draw_funcs_t*, void* outline, hb_draw_state_t* state, float x, float y, void*) {
    static_cast<Outline*>(outline)->push_back({Point(state->current_x, state->current_y), Point(x, y)});
}

void CurveTo(hb_draw_funcs_t*, void* outline, hb_draw_state_t* state, float x1, float y1, float x2, float y2, float x,
    float y, void*) {
    const Vector2 start = Point(state->current_x, state->current_y);
    Vector2 from = start;
    constexpr int32_t pieces = 8;
    for (int32_t i = 1; i <= pieces; i++) {
        const float t = static_cast<float>(i) / pieces, s = 1 - t;
        const Vector2 to = start * (s * s * s) + Point(x1, y1) * (3 * s * s * t) + Point(x2, y2) * (3 * s * t * t) +
                           Point(x, y) * (t * t * t);
        static_cast<Outline*>(outline)->push_back({from, to});
        from = to;
    }
}

Outline ReadOutline(hb_font_t* font, uint32_t glyph) {
    static hb_draw_funcs_t* const functions = [] {
        hb_draw_funcs_t* made = hb_draw_funcs_create();
        hb_draw_funcs_set_line_to_func(made, LineTo, nullptr, nullptr);
        hb_draw_funcs_set_cubic_to_func(made, CurveTo, nullptr, nullptr);
        return made;
    }();
    Outline outline;
#if HB_VERSION_ATLEAST(7, 0, 0)
    hb_font_draw_glyph(font, glyph, functions, &outline);
#else
    hb_font_get_glyph_shape(font, glyph, functions, &outline);
#endif
    return outline;
}

const GlyphPicture& MissingGlyph();

GlyphPicture Draw(Outline outline) {
    if (outline.empty()) return {};
    constexpr size_t mostEdges = 1 << 15; // far more than any real glyph has
    Vector2 min = outline[0].from, max = min;
    for (const auto& [from, to] : outline) {
        min = {std::min(min.x, from.x), std::min(min.y, from.y)};
        max = {std::max(max.x, from.x), std::max(max.y, from.y)};
    }
    constexpr float margin = GlyphPage::Range / 2;
    const float left = std::floor(min.x * PixelsPerEm - margin), bottom = std::floor(min.y * PixelsPerEm - margin);
    const float width = std::ceil(max.x * PixelsPerEm + margin) - left;
    const float height = std::ceil(max.y * PixelsPerEm + margin) - bottom;
    if (width > GlyphPage::Size || height > GlyphPage::Size || outline.size() > mostEdges) return MissingGlyph();

    const Vector2 origin{left, bottom};
    for (auto& [from, to] : outline) {
        from = from * PixelsPerEm - origin;
        to = to * PixelsPerEm - origin;
    }
    const GlyphAtlas::Place place = GlyphAtlas::Add(DrawDistances(outline, width, height), width, height);
    const Vector2 size{width, height}, corner = Vector2(place.x, place.y);
    return {place.page, origin / PixelsPerEm, (origin + size) / PixelsPerEm, corner / GlyphPage::Size,
        (corner + size) / GlyphPage::Size};
}

// A hollow box.
const GlyphPicture& MissingGlyph() {
    static const GlyphPicture picture = [] {
        Outline outline;
        // The inner edge runs the other way round.
        for (const auto& [low, high] : {std::pair(Vector2{0.06f, 0}, Vector2{0.54f, 0.7f}),
                 std::pair(Vector2{0.48f, 0.06f}, Vector2{0.12f, 0.64f})}) {
            const Vector2 corners[] = {low, {high.x, low.y}, high, {low.x, high.y}};
            for (int32_t i = 0; i < 4; i++) outline.push_back({corners[i], corners[(i + 1) % 4]});
        }
        return Draw(std::move(outline));
    }();
    return picture;
}

} // namespace

FontFace::FontFace() : _font(hb_font_get_empty(), hb_font_destroy) {}

FontFace::FontFace(const String& path) : _font(nullptr, hb_font_destroy) {
    const Bytes bytes = Files::Read(path);
    hb_blob_t* blob = hb_blob_create(bytes.data(), bytes.size(), HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    hb_blob_destroy(blob);
    _font.reset(hb_font_create(face));
    hb_face_destroy(face);
    _pictures.resize(hb_face_get_glyph_count(face));

    hb_font_set_scale(_font.get(), UnitsPerEm, UnitsPerEm);
    hb_font_extents_t extents;
    if (_pictures.empty() || !hb_font_get_h_extents(_font.get(), &extents))
        throw InvalidDataException("The font " + path + " can't be read: it is damaged, or no font at all.");
    ascender = InEms(extents.ascender);
    descender = InEms(extents.descender - extents.line_gap);
}

bool FontFace::Has(char32_t character) const {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(_font.get(), character, &glyph);
}

void FontFace::Shape(std::u32string_view text, ShapedText& shaped) const {
    static const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
    hb_buffer_clear_contents(buffer.get());
    for (size_t i = 0; i < text.size(); i++) {
        constexpr char32_t wideSpace = 0x2003, noSpace = 0x200B;
        hb_buffer_add(buffer.get(), text[i] == '\t' ? wideSpace : text[i] < ' ' ? noSpace : text[i], i);
    }
    hb_buffer_set_content_type(buffer.get(), HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_guess_segment_properties(buffer.get());
    // Glyphs stay in the order of their characters.
    hb_buffer_set_direction(buffer.get(), HB_DIRECTION_LTR);
    // And each has its own.
    constexpr hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(_font.get(), buffer.get(), &noLigatures, 1);

    uint32_t count;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
    const size_t first = shaped.characters.size();
    shaped.characters.resize(first + text.size());
    for (uint32_t i = 0; i < count; i++) {
        const uint32_t glyph = glyphs[i].codepoint, cluster = glyphs[i].cluster;
        const bool isMissing = glyph == 0 || glyph >= _pictures.size();
        GlyphPicture picture;
        if (!isMissing)
            picture = Picture(glyph);
        else if (text[cluster] > ' ')
            picture = MissingGlyph();

        ShapedText::Character& character = shaped.characters[first + cluster];
        if (picture.page >= 0) {
            const Vector2 offset{character.width + InEms(positions[i].x_offset), InEms(positions[i].y_offset)};
            picture.min += offset;
            picture.max += offset;
            shaped.glyphs.push_back(picture);
            character.glyphs++;
        }
        character.width += isMissing ? MissingWidth : InEms(positions[i].x_advance);
    }
}

const GlyphPicture& FontFace::Picture(uint32_t glyph) const {
    std::optional<GlyphPicture>& picture = _pictures[glyph];
    if (!picture) picture = Draw(ReadOutline(_font.get(), glyph));
    return *picture;
}

} // namespace Engine
