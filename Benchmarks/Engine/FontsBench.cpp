/*
 * Compares laying out about 5,000 characters of marked-up text with a bare HarfBuzz run over the
 * same text. HarfBuzz gets the tags as plain letters and does no line breaking.
 */
#include "Benchmarks/Support/Compare.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Fonts/TextLayout.h"

#include <harfbuzz/hb.h>

// A screen full of text is laid out in less time than it takes to shape it once, because words are shaped only once.
BENCH(text, Fonts) {
    std::string text;
    for (int i = 0; text.size() < 5000; i++)
        text += "The hero <b>takes</b> " + std::to_string(i) + " coins, and goes on. ";

    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const Font font("Fonts/RobotoCondensed");
    const TextStyle style{.font = &font, .size = 14};
    const String ours = text;

    const Bytes bytes = Files::Read(Folders::Current().content + "/Fonts/RobotoCondensed-Regular.ttf");
    // HarfBuzz reads the font from bytes without a copy, so bytes must live until the blob is
    // destroyed.
    hb_blob_t* blob = hb_blob_create(bytes.data(), bytes.size(), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    hb_font_t* theirs = hb_font_create(face);
    hb_buffer_t* buffer = hb_buffer_create();
    Bench::Compare("TextLayout: 5,000 characters", 1, text.size(),
        [&] { Bench::Keep(TextLayout(ours, style, {1000, 600}).size); }, [&] {
        // Shaping turned the characters in the buffer into glyphs, so each run clears it and sets
        // script and direction anew.
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf8(buffer, text.data(), text.size(), 0, text.size());
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(theirs, buffer, nullptr, 0);
    });
    hb_buffer_destroy(buffer);
    hb_font_destroy(theirs);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
}
