#pragma once
#include "engine/draw/Picture.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

typedef struct _cairo_surface cairo_surface_t;

constexpr int LongestSide = 4096; // the longest side of a texture that every phone supports

/// A picture to draw on. Throws a FormatError if something can't be drawn.
class Canvas {
public:
    Canvas(int width, int height);

    /// Renders an SVG drawing with `density` texels per pixel. `size` is in pixels, by default the drawing's.
    static Canvas FromSvg(const std::string& svg, float density, std::optional<Vector2> size = {});

    int Width() const;
    int Height() const;
    Canvas Turned(int quarters) const; // turned to the left by this many quarters
    /// Returns a copy with `top` in its middle, scaled to fill this part of its size.
    Canvas Under(const Canvas& top, float part) const;
    /// Returns a copy with its colours rotated around the colour wheel.
    Canvas Recolored(float degrees) const;
    Picture Pixels() const;

private:
    std::shared_ptr<cairo_surface_t> surface;
};

/// Returns the text of the SVG file with this name.
using ReadDrawing = std::function<std::string(const std::string&)>;

/// Replaces each `var(--name, otherwise)` with the value of that name; without one, with the text after the comma.
std::string WithValues(std::string svg, const std::map<std::string, std::string>& values);
/// Parses words such as "fill=#e8473f".
std::map<std::string, std::string> NamedValues(std::istream& words);
/// Returns the text of a drawing, with these values filled in. "icons.svg#bag" shows the definition "bag" of icons.svg.
std::string ShownDrawing(const std::string& name, const std::map<std::string, std::string>& values,
                         const ReadDrawing& read);
/// Replaces each reference to another file with its drawing: <use href="goods.svg#jar fill=#e8473f" transform="..."/>
std::string WithDrawings(std::string svg, const ReadDrawing& read);
/// Returns an attribute of the drawing's outermost element; empty if it has none.
std::string SvgAttribute(const std::string& svg, const std::string& name);
