/*
A .course file is the minigame's level. It becomes the template "Lines", with everything to stand on or climb, and
"Stage_1" to "Stage_10", with everything visible. Positions are in units from the field's lower left corner, and ";" or
a new line ends a statement.

    ledge 4 7 9.5; ladder 6 9.5 13    // left, right and height; x, bottom and top
    star 5 10.3; flier 9 12 3         // a flier is a star that flies this far to the right and back
    decor oak 3 4                     // a sprite of the level's collection, placed by its foot
    ground 4                          // land across the whole field, at this height
*/
#include "engine/Errors.h"
#include "engine/Json.h"
#include "tools/pack/Converter.h"

#include <algorithm>
#include <array>
#include <sstream>

namespace {

constexpr float Size = 32, Height = 320, PixelsPerUnit = 100;
enum LineType { Land, LeftWall, RightWall, Ceiling, Ladder };

struct Course {
    Json::Map lines;
    std::array<Json::Map, 10> stages;

    void AddLine(LineType type, float x0, float y0, float x1, float y1) {
        const Json::List vertices{Json::List{x0, y0 - Height}, Json::List{x1, y1 - Height}};
        const Json::Map line{{"lineType", static_cast<int>(type)}, {"vertices", vertices}};
        lines.push_back({std::to_string(lines.size()), Json::Map{{"MapGeometryLineComp", line}}});
    }
    void Place(const std::string& part, float x, float y, float z, Json::Map node) {
        const int stage = std::clamp(static_cast<int>(y / Size), 0, 9);
        node.push_back({"like", "Minigame/Parts/" + part});
        node.push_back({"position", Json::List{x, y - stage * Size, z}});
        stages[stage].push_back({part + std::to_string(stages[stage].size()), node});
    }
    void Read(const std::string& statement) {
        std::istringstream words(statement);
        std::string what, sprite;
        float a = 0, b = 0, c = 0;
        if (!(words >> what)) return;
        if (what == "ledge" && words >> a >> b >> c) {
            AddLine(Land, a - 0.15f, c, b + 0.15f, c); // the player can also stand on its round ends
            Place("Ledge", a, c, 0, {{"$width", (b - a) * PixelsPerUnit}, {"$end", (b - a) * 7.5f}});
        } else if (what == "ladder" && words >> a >> b >> c) {
            AddLine(Ladder, a, c, a, b);
            Place("Ladder", a, b, -1, {{"$height", (c - b) * PixelsPerUnit}});
        } else if (what == "star" && words >> a >> b) Place("Star", a, b, -2, {});
        else if (what == "flier" && words >> a >> b >> c) Place("Flier", a, b, -2, {{"$way", c * 7.5f}});
        else if (what == "decor" && words >> sprite >> a >> b) Place("Decor", a, b, 2, {{"$sprite", sprite}});
        else if (what == "ground" && words >> a) {
            AddLine(Land, -1, a, Size + 1, a);
            Place("Ground", 0, a, 0, {});
        } else throw FormatError("can't read: " + statement);
    }
};

} // namespace

CONVERTER(".course") {
    Course course;
    course.AddLine(LeftWall, 0.3f, 0, 0.3f, Height);
    course.AddLine(RightWall, Size - 0.3f, 0, Size - 0.3f, Height);
    course.AddLine(Ceiling, 0, Height, Size, Height);
    std::istringstream text(job.Text());
    for (std::string line; std::getline(text, line);) {
        std::istringstream statements(line.substr(0, line.find("//")));
        for (std::string each; std::getline(statements, each, ';');) course.Read(each);
    }
    const auto write = [&](const std::string& name, const Json::Map& children) {
        job.Write(name + ".json", Json(Json::Map{{"children", children}}).Dump());
    };
    write("Lines", course.lines);
    for (size_t i = 0; i < course.stages.size(); i++) write("Stage_" + std::to_string(i + 1), course.stages[i]);
}
