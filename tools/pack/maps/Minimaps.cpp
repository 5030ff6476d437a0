/*
 * Turns a list of map names into small SVG pictures, one per segment. The pictures stay in memory
 * under file names that the sprite table repeats. PackSprites gets the table and a callback that
 * looks the pictures up, so both must use the same names.
 */
#include "engine/Format.h"
#include "tools/pack/Converter.h"
#include "tools/pack/art/SpriteTables.h"
#include "tools/pack/maps/MapDrawing.h"

/// Draws a segment at a sixteenth of its size: a tile is 2 x 1 pixels.
static std::string Sketch(const MapDrawing& map, int segment) {
    std::string svg =
        Format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}">)", 2 * map.columns, map.rows);
    for (const auto& [cell, mark] : map.marks) {
        // With 20 columns, column 25 lands at x = 10 in segment 1; other segments' marks fall
        // outside the picture.
        const auto box = [&, x = 2 * (cell.first - segment * map.columns), y = cell.second](int w, int h, auto color) {
            svg += Format(R"(<rect x="{0}" y="{1}" width="{2}" height="{3}" fill="{4}"/>)", x, y, w, h, color);
        };
        if (MapDrawing::HasSoil(mark) || mark == '=') {
            // Marks come top to bottom within a column, so this fill down to the edge can't hide
            // lower ones.
            box(2, mark == '=' ? 2 : map.rows, "#a06d42");
            box(2, 1, "#8fdc5a");
        }
        if (mark == 'H' || mark == '~') box(2, 1, "#e3c284");
        if (mark == '|') box(1, 1, "#e3c284");
    }
    return svg + "</svg>";
}

// The source lists one map per line; the map's segments become the sprites "1-3-0", "1-3-1". "1-6=1-5" means that map
// 1-6 looks like 1-5.
CONVERTER(".minimaps") {
    std::map<std::string, std::string> sketches;
    std::string table = "density=2\n";
    std::istringstream names(job.Text());
    for (std::string line; names >> line;) {
        // Without '=', find gives npos: the name is the whole line, and npos + 1 wraps to 0 for
        // the file.
        const std::string name = line.substr(0, line.find('='));
        const MapDrawing map(job.Read("sample/maps/" + line.substr(line.find('=') + 1) + ".txt"));
        for (int segment = 0; segment < map.segments; segment++) {
            const std::string sprite = Format("{0}-{1}", name, segment);
            sketches[sprite + ".svg"] = Sketch(map, segment);
            table += Format("{0} | {0}.svg\n", sprite);
        }
    }
    const auto drawing = [&](const std::string& name) { return sketches.at(name); };
    job.Write(job.name + ".sprites", PackSprites(job.name, {{job.path, table}}, drawing));
}
