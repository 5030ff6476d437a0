/*
 * Draws SVG text with librsvg onto cairo surfaces and turns the result into a Picture. The text
 * functions come first on the way: they fill in values and insert other drawings, as librsvg gets
 * only one finished document. Canvas then renders it, and its other methods derive new canvases
 * without changing their own. Copies of a Canvas share one surface, so a method that paints or
 * edits starts from a fresh one.
 */
#include "tools/pack/art/Canvas.h"

#include "engine/Errors.h"
#include "engine/Numbers.h"

#include <librsvg/rsvg.h>
#include <numbers>

namespace {

using Pen = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;
Pen PenOn(cairo_surface_t* surface) { return {cairo_create(surface), cairo_destroy}; }

/// Paints `what` onto the middle of `onto`.
void Stamp(cairo_surface_t* onto, cairo_surface_t* what, double scale, double radians = 0) {
    const Pen pen = PenOn(onto);
    // Cairo applies these steps to the picture from the last to the first: it is centred on the
    // origin, scaled, turned, and moved to the middle. Positive angles turn clockwise in cairo,
    // hence the minus for a turn to the left.
    cairo_translate(pen.get(), cairo_image_surface_get_width(onto) / 2.0, cairo_image_surface_get_height(onto) / 2.0);
    cairo_rotate(pen.get(), -radians);
    cairo_scale(pen.get(), scale, scale);
    cairo_set_source_surface(pen.get(), what, -cairo_image_surface_get_width(what) / 2.0,
                             -cairo_image_surface_get_height(what) / 2.0);
    cairo_paint(pen.get());
}

/// Blue, green, red and alpha of each texel, from the top; the colours are multiplied by the alpha.
unsigned char* BytesOf(cairo_surface_t* surface) {
    // Cairo may still hold back drawing operations; without the flush the bytes could be out of
    // date.
    cairo_surface_flush(surface);
    return cairo_image_surface_get_data(surface);
}

} // namespace

Canvas::Canvas(int width, int height) {
    if (std::min(width, height) < 1 || std::max(width, height) > LongestSide)
        throw FormatError("a picture can't be " + std::to_string(width) + " by " + std::to_string(height));
    surface = {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

int Canvas::Width() const { return cairo_image_surface_get_width(surface.get()); }
int Canvas::Height() const { return cairo_image_surface_get_height(surface.get()); }

Canvas Canvas::FromSvg(const std::string& svg, float density, std::optional<Vector2> size) {
    GError* error = nullptr;
    // Makes the exception for the caller to throw. The message must be copied before the GError is
    // freed, and a drawing without an intrinsic size leaves no GError at all.
    const auto fail = [&] {
        const std::string why = error ? error->message : "the drawing has no width and height";
        g_clear_error(&error);
        return FormatError(why);
    };
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> drawing(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), g_object_unref);
    double width = 0, height = 0;
    if (!drawing || !rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height)) throw fail();

    const Vector2 texels = size.value_or(Vector2{static_cast<float>(width), static_cast<float>(height)}) * density;
    const Canvas canvas(RoundToInt(texels.x), RoundToInt(texels.y));
    const Pen pen = PenOn(canvas.surface.get());
    // Scales by the rounded canvas size, not by the density, so that the drawing reaches all
    // edges. Another `size` stretches it: a 20 by 20 drawing with size 40 by 20 and density 2 gets
    // 80 by 40 texels, scaled by 4 and 2.
    cairo_scale(pen.get(), canvas.Width() / width, canvas.Height() / height);
    const RsvgRectangle whole{0, 0, width, height};
    if (!rsvg_handle_render_document(drawing.get(), pen.get(), &whole, &error)) throw fail();
    return canvas;
}

Canvas Canvas::Turned(int quarters) const {
    // An odd number of quarters swaps the sides, so 80 by 40 becomes 40 by 80. Zero quarters make
    // a plain copy with a surface of its own, which Under and Recolored rely on.
    const Canvas turned = quarters % 2 ? Canvas(Height(), Width()) : Canvas(Width(), Height());
    Stamp(turned.surface.get(), surface.get(), 1, quarters * std::numbers::pi / 2);
    return turned;
}

Canvas Canvas::Under(const Canvas& top, float part) const {
    const Canvas both = Turned(0);
    // The smaller ratio keeps the proportions and lets all of `top` fit. On an 80 by 80 canvas a
    // 40 by 20 one has the ratios 2 and 4; with part 0.7 it is scaled by 1.4, to 56 by 28.
    const double fit = std::min(1.0 * Width() / top.Width(), 1.0 * Height() / top.Height());
    Stamp(both.surface.get(), top.surface.get(), fit * part);
    return both;
}

Canvas Canvas::Recolored(float degrees) const {
    const Canvas copy = Turned(0);
    // Turning the colour about the axis of equal red, green and blue leaves greys as they are.
    const Quaternion aboutGrey = Quaternion::AngleAxis(degrees, Vector3{1, 1, 1} / std::sqrt(3.f));
    unsigned char* texel = BytesOf(copy.surface.get());
    for (int left = Width() * Height(); left > 0; left--, texel += 4) {
        const Vector3 color = aboutGrey * Vector3{1.f * texel[2], 1.f * texel[1], 1.f * texel[0]};
        const auto byte = [&](float value) {
            // A colour multiplied by its alpha can't exceed that alpha, but the rotation may push
            // it above or below zero.
            return static_cast<unsigned char>(std::clamp(value, 0.f, 1.f * texel[3]));
        };
        texel[2] = byte(color.x);
        texel[1] = byte(color.y);
        texel[0] = byte(color.z);
    }
    // Cairo must be told that its bytes were changed directly, or it may go on using older
    // contents.
    cairo_surface_mark_dirty(copy.surface.get());
    return copy;
}

Picture Canvas::Pixels() const {
    const int width = Width(), height = Height();
    const unsigned char* bytes = BytesOf(surface.get());
    Picture picture(width, height);
    Color32* to = picture.pixels.data();
    // Cairo keeps the top row first, whereas the Picture is filled from the bottom row up.
    for (int y = height - 1; y >= 0; y--)
        for (int x = 0; x < width; x++, to++) {
            const unsigned char *own = bytes + (y * width + x) * 4, *from = own;
            // A nearly transparent texel takes the colour of its most opaque neighbour, because its own colour is lost
            // or coarsely rounded: smoothing would otherwise add a dark edge or bright dots.
            constexpr int faint = 16;
            const auto consider = [&](bool isInside, int offset) {
                // Only the colour comes from the neighbour; the texel keeps its own alpha. Texels
                // with an alpha of 16 or more keep both.
                if (own[3] < faint && isInside && own[offset + 3] > from[3]) from = own + offset;
            };
            consider(x > 0, -4);
            consider(x + 1 < width, 4);
            consider(y > 0, -width * 4);
            consider(y + 1 < height, width * 4);
            // Neither the texel nor a neighbour has a colour to take, and the division below needs
            // an alpha above 0.
            if (!from[3]) continue;
            // Undoes the multiplication by alpha: a stored 64 with alpha 128 becomes 127.
            const auto plain = [from](int i) { return static_cast<unsigned char>(from[i] * 255 / from[3]); };
            *to = {plain(2), plain(1), plain(0), own[3]};
        }
    return picture;
}

std::string WithValues(std::string svg, const std::map<std::string, std::string>& values) {
    constexpr std::string_view start = "var(--";
    for (size_t at = 0; (at = svg.find(start, at)) != svg.npos;) {
        // `comma` equals `end` if there is no text to fall back on. The first closing bracket ends
        // the reference, so that text can't contain brackets itself.
        const size_t nameAt = at + start.size(), comma = svg.find_first_of(",)", nameAt), end = svg.find(')', nameAt);
        if (end == svg.npos) throw FormatError("a var( has no end");
        const std::string name = svg.substr(nameAt, comma - nameAt);
        const auto given = values.find(name);
        if (given == values.end() && comma == end) throw FormatError("the drawing needs a value for " + name);
        std::string value = given != values.end() ? given->second : svg.substr(comma + 1, end - comma - 1);
        value.erase(0, value.find_first_not_of(' '));
        svg.replace(at, end + 1 - at, value);
        // Goes on behind the inserted value, so a var( inside a value is not replaced.
        at += value.size();
    }
    return svg;
}

std::map<std::string, std::string> NamedValues(std::istream& words) {
    std::map<std::string, std::string> values;
    for (std::string word; words >> word;) {
        // Splits at the first sign, so "a=b=c" gives a the value "b=c". If a name comes twice, the
        // later value counts.
        const size_t sign = word.find('=');
        if (sign == word.npos) throw FormatError(word + " has no value");
        values[word.substr(0, sign)] = word.substr(sign + 1);
    }
    return values;
}

std::string ShownDrawing(const std::string& name, const std::map<std::string, std::string>& values,
                         const ReadDrawing& read) {
    const size_t mark = name.find('#');
    std::string svg = WithValues(read(name.substr(0, mark)), values);
    if (mark == std::string::npos) return svg;
    const std::string id = name.substr(mark + 1);
    if (svg.find("id=\"" + id + "\"") == std::string::npos) throw FormatError("nothing is named " + id);
    // Something inside <defs> isn't painted by itself, so a reference to it is added as the last
    // element.
    return svg.insert(svg.rfind("</svg>"), "<use href=\"#" + id + "\"/>");
}

std::string WithDrawings(std::string svg, const ReadDrawing& read) {
    constexpr std::string_view start = "<use href=\"";
    constexpr int most = 1000;
    int count = 0;
    for (size_t at = 0; (at = svg.find(start, at)) != svg.npos;) {
        const size_t nameAt = at + start.size(), quote = svg.find('"', nameAt), end = svg.find("/>", at);
        if (end == svg.npos) throw FormatError("a <use> has no end");
        // This refers to something in the same text and is left for librsvg to resolve.
        if (svg[nameAt] == '#') {
            at = end;
            continue;
        }
        std::istringstream words(svg.substr(nameAt, quote - nameAt));
        std::string name;
        words >> name;
        if (++count > most) throw FormatError(name + " shows itself");
        std::string shown = ShownDrawing(name, NamedValues(words), read);
        // Makes the ids unique, as two drawings may both have a "leaf".
        const std::string own = "drawing" + std::to_string(count) + "_";
        // Prefixes definitions and references alike, so they still match: in the first drawing
        // inserted, "leaf" becomes "drawing1_leaf" in both.
        for (const std::string_view before : {"id=\"", "href=\"#", "url(#"})
            for (size_t i = 0; (i = shown.find(before, i)) != shown.npos;) shown.insert(i += before.size(), own);
        // The other attributes, such as a transform, move to the group. `at` stays put, so
        // references within the inserted drawing are replaced next; the count above ends the loop
        // if a drawing contains itself.
        svg.replace(at, end + 2 - at, "<g" + svg.substr(quote + 1, end - quote - 1) + ">" + shown + "</g>");
    }
    return svg;
}

std::string SvgAttribute(const std::string& svg, const std::string& name) {
    // The space in front keeps "width" from matching inside "stroke-width".
    const size_t element = svg.find("<svg"), at = svg.find(" " + name + "=\"", element);
    // A match behind the end of the <svg> tag belongs to another element. No match gives npos,
    // which is caught here, too.
    if (at >= svg.find('>', element)) return {};
    const size_t from = at + name.size() + 3;
    return svg.substr(from, svg.find('"', from) - from);
}
