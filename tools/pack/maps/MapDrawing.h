#pragma once
#include "engine/Errors.h"

#include <map>
#include <sstream>
#include <string>

/// A map drawn as text (sample/maps/README.md), for the pack tool and the sample server.
struct MapDrawing {
    int columns = 0, rows = 0; // the size of one segment, in tiles
    int segments = 1;
    std::map<std::pair<int, int>, char> marks; // by column and row of the whole map

    explicit MapDrawing(const std::string& text) {
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            if (line.ends_with('\r')) line.pop_back(); // Windows
            if (line.empty() || line.starts_with("//")) continue;
            if (line == "segment") segments++;
            else if (line.starts_with("size ")) std::istringstream(line.substr(5)) >> columns >> rows;
            else ReadRow(line);
        }
    }

    char At(int x, int y) const {
        const auto found = marks.find({x, y});
        return found == marks.end() ? ' ' : found->second;
    }
    static bool HasSoil(char mark) { return mark == '#' || mark == '/' || mark == '\\'; }

private:
    void ReadRow(const std::string& line) {
        constexpr size_t first = 3; // the map's first character in a line, after the row's number
        int y = -1;
        if (!(std::istringstream(line.substr(0, first)) >> y) || y < 0 || y >= rows || line.size() > first + columns)
            throw FormatError("not a row of this map: " + line);
        for (size_t i = first; i < line.size(); i++)
            if (line[i] != ' ') marks[{(segments - 1) * columns + static_cast<int>(i - first), y}] = line[i];
    }
};
