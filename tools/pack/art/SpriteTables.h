#pragma once
#include <functional>
#include <string>
#include <vector>

/// A file of lines that name sprites (README.md).
struct SpriteTable {
    std::string fileName, text;
};

/// The bytes of a .sprites file with all that the tables name. `drawing` gives the text of an SVG file by its name.
/// A fault throws a FormatError that tells the file and the line.
std::string PackSprites(const std::string& collectionName, const std::vector<SpriteTable>& tables,
                        const std::function<std::string(const std::string&)>& drawing);

/// The bytes of a PNG file, for a drawing that stands alone.
std::string SvgToPng(const std::string& svg);
