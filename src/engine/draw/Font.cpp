#include "engine/draw/Font.h"

#include "engine/PerRun.h"
#include "engine/Resources.h"
#include "engine/Text.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <numbers>
#include <sstream>

namespace {

constexpr const char* systemFonts = "/usr/share/fonts/";
constexpr int firstSide = 512, largestSide = 4096; // sides of the texture, in texels
// largest font size; a larger character would leave no room for others
constexpr int largestSize = 1024;

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made;
        return FT_Init_FreeType(&made) ? nullptr : made;
    }();
    return library;
}

uint64_t Key(char32_t character, int size, int outline) {
    return static_cast<uint64_t>(outline + 1) << 48 | static_cast<uint64_t>(size) << 32 | character;
}

/// Control characters for the direction and joining of letters. Some fonts draw them as a bar.
bool IsUnseen(char32_t c) {
    return (c >= 0x200C && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || c == 0xFEFF;
}

PerRun<Signal<const Font&>> textureRebuilt;

/// How much of each pixel a character covers, in rows from the bottom up.
struct Ink {
    int width = 0, height = 0;
    int left = 0, bottom = 0; // distance of the left and lower edge from the pen
    std::vector<unsigned char> pixels;

    explicit Ink(FT_GlyphSlot drawn);
    Ink(const Ink& character, int outline);
};

Ink::Ink(FT_GlyphSlot drawn) {
    const FT_Bitmap& bitmap = drawn->bitmap;
    width = static_cast<int>(bitmap.width);
    height = static_cast<int>(bitmap.rows);
    left = drawn->bitmap_left;
    bottom = drawn->bitmap_top - height;
    for (int row = height - 1; row >= 0; row--)
        pixels.insert(pixels.end(), bitmap.buffer + row * bitmap.pitch, bitmap.buffer + row * bitmap.pitch + width);
}

/// Overlays eight copies of a character, each moved in another direction.
Ink::Ink(const Ink& character, int outline) {
    if (character.pixels.empty()) return;
    // `room`: empty pixels on each side of the character
    const int reach = outline, room = 2 * reach + 1;
    const auto distance = static_cast<float>(outline);
    width = character.width + 2 * reach;
    height = character.height + 2 * reach;
    left = character.left - reach;
    bottom = character.bottom - reach;

    const int row = character.width + 2 * room;
    std::vector<float> covered(static_cast<size_t>(row * (character.height + 2 * room)));
    for (int y = 0; y < character.height; y++)
        for (int x = 0; x < character.width; x++)
            covered[static_cast<size_t>((y + room) * row + x + room)] =
                static_cast<float>(character.pixels[static_cast<size_t>(y * character.width + x)]) / 255;

    std::vector<float> open(static_cast<size_t>(width * height), 1);
    for (int copy = 0; copy < 8; copy++) {
        const float angle = static_cast<float>(copy) * std::numbers::pi_v<float> / 4;
        const Vector2 from{static_cast<float>(room - reach) - std::cos(angle) * distance,
                           static_cast<float>(room - reach) - std::sin(angle) * distance};
        const auto x0 = static_cast<int>(from.x), y0 = static_cast<int>(from.y);
        const float right = from.x - static_cast<float>(x0), up = from.y - static_cast<float>(y0); // between two pixels
        for (int y = 0; y < height; y++) {
            float* to = &open[static_cast<size_t>(y * width)];
            const float *low = &covered[static_cast<size_t>((y + y0) * row + x0)], *high = low + row;
            for (int x = 0; x < width; x++)
                to[x] *= 1 - (1 - up) * ((1 - right) * low[x] + right * low[x + 1]) -
                         up * ((1 - right) * high[x] + right * high[x + 1]);
        }
    }
    for (const float each : open) pixels.push_back(static_cast<unsigned char>((1 - each) * 255 + 0.5f));
}

} // namespace

/// A font file, opened when a character is first looked up in it.
struct Font::Face {
    std::string file;
    int index = 0;    // the number of the face, if the file contains several
    float weight = 0; // makes strokes bolder, in multiples of the font size; the spacing stays the same
    FT_Face face = nullptr;
    bool tried = false;

    bool Draw(char32_t character, int size) {
        if (!std::exchange(tried, true) && FT_New_Face(Library(), file.c_str(), index, &face)) {
            face = nullptr;
            PlatformLog::Error("No font file " + file);
        }
        const FT_UInt glyph = face ? FT_Get_Char_Index(face, character) : 0;
        if (!glyph || FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(size)) ||
            FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP))
            return false;
        if (const auto more = static_cast<FT_Pos>(weight * static_cast<float>(size) * 64); more > 0) {
            FT_Outline_EmboldenXY(&face->glyph->outline, more, more / 2);
            FT_Outline_Translate(&face->glyph->outline, -more / 2, -more / 4);
        }
        return !FT_Render_Glyph(face->glyph, FT_RENDER_MODE_LIGHT);
    }
};

// Each line of a .font file names a system font's file. The number of the face in that file and extra weight can
// follow.
const ResourceKind Font::Kind{"font", {".font"}, [](const ResourceFile& file) {
    std::vector<Face> faces;
    std::istringstream lines(file.bytes);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        Face face;
        if (!(words >> face.file) || face.file == "#") continue;
        if (face.file.find("..") != face.file.npos) throw FormatError(face.file + " is no system font");
        words >> face.index >> face.weight;
        face.weight = std::clamp(face.weight, 0.f, 0.1f);
        face.file.insert(0, systemFonts);
        faces.push_back(std::move(face));
    }
    if (file.name != "Default")
        if (const auto others = Default())
            for (const Face& each : others->faces) faces.push_back({each.file, each.index, each.weight});
    return std::shared_ptr<Font>(new Font(file.name, std::move(faces)));
}};

std::shared_ptr<Font> Font::Default() { return Resources::Load<Font>("Font/Default"); }

Font::Font(std::string name, std::vector<Face> faces)
    : name(std::move(name)), faces(std::move(faces)),
      texture(std::make_shared<Texture>(firstSide, firstSide, Texture::Format::Alpha)) {
    material = std::make_shared<::Material>("Text", texture);
}

Font::~Font() {
    for (const Face& each : faces)
        if (each.face) FT_Done_Face(each.face);
}

Signal<const Font&>& Font::OnTextureRebuilt() { return *textureRebuilt; }

const Glyph* Font::Find(char32_t character, int size, int outline) const {
    const auto found = glyphs.find(Key(character, size, outline));
    return found != glyphs.end() && found->second.glyph.size ? &found->second.glyph : nullptr;
}

void Font::Request(std::string_view text, int size, int outline) {
    const std::u32string characters = Text::Codes(text);
    const int before = layouts;
    // If the texture is full, it is filled anew with these characters. Handlers of the signal request all others again.
    if (!AddAll(characters, size, outline) && !telling) {
        glyphs.clear();
        shelves.clear();
        texture->Clear(); // the gaps between the new characters must be empty
        layouts++;
        AddAll(characters, size, outline);
    }
    if (layouts == before) return;
    const bool outer = std::exchange(telling, true);
    OnTextureRebuilt()(*this);
    telling = outer;
}

bool Font::AddAll(const std::u32string& characters, int size, int outline) {
    return std::ranges::all_of(characters, [&](char32_t each) {
        return Add(each, size, None) && (outline == None || Add(each, size, outline));
    });
}

/// False if the texture has no room for the character.
bool Font::Add(char32_t character, int size, int outline) {
    if (character < ' ' || IsUnseen(character) || size <= 0 || size > largestSize) return true;
    const auto [entry, fresh] = glyphs.try_emplace(Key(character, size, outline));
    if (!fresh) return true;
    Placed& placed = entry->second;
    placed = {};
    const auto drawnBy = [&](char32_t c) {
        return std::ranges::find_if(faces, [&](Face& each) { return each.Draw(c, size); });
    };
    auto face = drawnBy(character);
    // a letter or digit that no font has is shown as a box
    if (face == faces.end() && Text::IsLetterOrDigit(character)) face = drawnBy(U'□');
    if (face == faces.end()) return true; // no font has it: it keeps size 0

    const FT_GlyphSlot drawn = face->face->glyph;
    Ink ink(drawn);
    if (outline != None) ink = Ink(ink, outline);
    placed.glyph = {.size = size,
                    .advance = static_cast<int>((drawn->advance.x + 32) >> 6),
                    .width = ink.width,
                    .height = ink.height,
                    .bearing = ink.left,
                    .minY = ink.bottom,
                    .maxY = ink.bottom + ink.height};
    if (!Place(placed)) {
        glyphs.erase(entry);
        return false;
    }
    texture->Write(placed.x, placed.y, ink.width, ink.height, ink.pixels.data());
    SetCorners(placed);
    return true;
}

/// Finds room for a character in a row of about its height, else in a new row, else in a larger texture.
bool Font::Place(Placed& placed) {
    const int width = placed.glyph.width + Gap, height = placed.glyph.height + Gap;
    do {
        for (Shelf& shelf : shelves)
            if (height <= shelf.height && height * 4 > shelf.height * 3 && shelf.end + width <= texture->Width()) {
                placed.x = std::exchange(shelf.end, shelf.end + width);
                placed.y = shelf.y;
                return true;
            }
        const int top = shelves.empty() ? Gap : shelves.back().y + shelves.back().height;
        if (top + height <= texture->Height() && Gap + width <= texture->Width()) {
            shelves.push_back({top, height, Gap + width});
            placed.x = Gap;
            placed.y = top;
            return true;
        }
    } while (Grow());
    return false;
}

bool Font::Grow() {
    const int width = texture->Width(), height = texture->Height();
    if (width == largestSide) return false;
    if (height > width) texture->Grow(2 * width, height);
    else texture->Grow(width, 2 * height);
    layouts++;
    for (auto& [key, placed] : glyphs) SetCorners(placed);
    return true;
}

void Font::SetCorners(Placed& placed) const {
    Glyph& glyph = placed.glyph;
    const float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    const float left = static_cast<float>(placed.x) / width, bottom = static_cast<float>(placed.y) / height;
    const float right = static_cast<float>(placed.x + glyph.width) / width;
    const float top = static_cast<float>(placed.y + glyph.height) / height;
    glyph.lowerLeft = {left, bottom};
    glyph.lowerRight = {right, bottom};
    glyph.upperLeft = {left, top};
    glyph.upperRight = {right, top};
}
