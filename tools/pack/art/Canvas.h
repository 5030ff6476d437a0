#pragma once
#include "engine/draw/Picture.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

typedef struct _cairo_surface cairo_surface_t;

constexpr int LongestSide = 4096; // of a texture that every phone takes

/// Texels in the making. What can't be drawn throws a FormatError.
class Canvas {
public:
    Canvas(int width, int height);

    /// An SVG drawing, at so many texels to each of its pixels; `size` is in those pixels, its own if not given.
    static Canvas FromSvg(const std::string& svg, float density, std::optional<Vector2> size = {});

    int Width() const;
    int Height() const;
    Canvas Turned(int quarters) const; // to the left
    /// A copy with another one in its middle, which takes that part of its size.
    Canvas Under(const Canvas& top, float part) const;
    /// With the colours turned round the colour wheel.
    Canvas Recolored(float degrees) const;
    Picture Pixels() const;

private:
    std::shared_ptr<cairo_surface_t> surface;
};

/// Gives the text of an SVG file by its name.
using ReadDrawing = std::function<std::string(const std::string&)>;

/// The drawing with each `var(--name, otherwise)` replaced by that value, or by what stands after the comma.
std::string WithValues(std::string svg, const std::map<std::string, std::string>& values);
/// What stands in words such as "fill=#e8473f".
std::map<std::string, std::string> NamedValues(std::istream& words);
/// The text of a drawing with those values. After a "#" in its name stands which of its definitions shows.
std::string ShownDrawing(const std::string& name, const std::map<std::string, std::string>& values,
                         const ReadDrawing& read);
/// With the drawings of other files in place of what names them: <use href="goods.svg#jar fill=#e8473f" transform="..."/>
std::string WithDrawings(std::string svg, const ReadDrawing& read);
/// An attribute of the drawing's outermost element; empty if it has none.
std::string SvgAttribute(const std::string& svg, const std::string& name);
