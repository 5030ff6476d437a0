#pragma once
#include <functional>
#include <string>
#include <vector>

/// A text file that lists sprites (README.md).
struct SpriteTable {
    std::string fileName, text;
};

/// Returns the bytes of a .sprites file with all sprites of these tables. `drawing` returns the text of an SVG file by
/// its name. Throws a FormatError that names the file and line of a mistake.
std::string PackSprites(const std::string& collectionName, const std::vector<SpriteTable>& tables,
                        const std::function<std::string(const std::string&)>& drawing);

/// Renders a drawing that belongs to no collection; returns the bytes of a PNG file.
std::string SvgToPng(const std::string& svg);
