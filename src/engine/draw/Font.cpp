#include "engine/draw/Font.h"

#include "engine/PerRun.h"
#include "engine/Resources.h"
#include "engine/Text.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <sstream>

namespace {

constexpr const char* systemFonts = "/usr/share/fonts/";
constexpr int firstSide = 512, largestSide = 4096; // of a texture
constexpr int largestSize = 1024;                  // of a character; a larger one would push out all others

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made;
        return FT_Init_FreeType(&made) ? nullptr : made;
    }();
    return library;
}

uint64_t Key(char32_t character, int size) { return static_cast<uint64_t>(size) << 32 | character; }

/// What steers the direction and the joining of letters. Some fonts draw it as a bar.
bool IsUnseen(char32_t c) {
    return (c >= 0x200C && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || c == 0xFEFF;
}

PerRun<Signal<const Font&>> textureRebuilt;

} // namespace

/// A font file, opened when a character is first looked for in it.
struct Font::Face {
    std::string file;
    int index = 0; // in a collection
    float weight = 0; // added to its strokes, in font sizes; the characters stay as far apart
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

// A .font file has a line for each system font, then the number of the face in it and more weight, if need be.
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
    : name(std::move(name)),
      faces(std::move(faces)),
      texture(std::make_shared<Texture>(firstSide, firstSide, Texture::Format::Alpha)) {
    material = std::make_shared<::Material>("Text", texture);
}

Font::~Font() {
    for (const Face& each : faces)
        if (each.face) FT_Done_Face(each.face);
}

Signal<const Font&>& Font::OnTextureRebuilt() { return *textureRebuilt; }

const Glyph* Font::Find(char32_t character, int size) const {
    const auto found = glyphs.find(Key(character, size));
    return found != glyphs.end() && found->second.glyph.size ? &found->second.glyph : nullptr;
}

void Font::Request(std::string_view text, int size) {
    const std::u32string characters = Text::Codes(text);
    const int before = layouts;
    if (!AddAll(characters, size) && !telling) { // start afresh: whoever still needs the rest will ask for it
        glyphs.clear();
        shelves.clear();
        texture->Clear(); // the gaps between the new ones must be empty
        layouts++;
        AddAll(characters, size);
    }
    if (layouts == before) return;
    const bool outer = std::exchange(telling, true);
    OnTextureRebuilt()(*this);
    telling = outer;
}

bool Font::AddAll(const std::u32string& characters, int size) {
    for (const char32_t character : characters) {
        if (character < ' ' || IsUnseen(character) || size <= 0 || size > largestSize) continue;
        const auto [entry, fresh] = glyphs.try_emplace(Key(character, size));
        if (!fresh) continue;
        Placed& placed = entry->second;
        placed = {};
        const auto drawnBy = [&](char32_t c) {
            return std::ranges::find_if(faces, [&](Face& each) { return each.Draw(c, size); });
        };
        auto face = drawnBy(character);
        if (face == faces.end() && Text::IsLetterOrDigit(character)) face = drawnBy(U'□'); // there is something to read
        if (face == faces.end()) continue; // stays without a size: none has it

        const FT_GlyphSlot drawn = face->face->glyph;
        const FT_Bitmap& bitmap = drawn->bitmap;
        const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
        placed.glyph = {.size = size,
                        .advance = static_cast<int>((drawn->advance.x + 32) >> 6),
                        .width = width,
                        .height = height,
                        .bearing = drawn->bitmap_left,
                        .minY = drawn->bitmap_top - height,
                        .maxY = drawn->bitmap_top};
        if (!Place(placed)) {
            glyphs.erase(entry);
            return false;
        }
        std::vector<unsigned char> rows; // from the bottom up
        for (int row = height - 1; row >= 0; row--)
            rows.insert(rows.end(), bitmap.buffer + row * bitmap.pitch, bitmap.buffer + row * bitmap.pitch + width);
        texture->Write(placed.x, placed.y, width, height, rows.data());
        SetCorners(placed);
    }
    return true;
}

/// Finds room on a shelf of about its height, else on a new one, else in a larger texture.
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
    const int side = texture->Width() * 2;
    if (side > largestSide) return false;
    texture->Grow(side, side);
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
