/*
 * Turns text tables into a sprite collection: JSON that describes sprites and clips, followed by
 * the PNG of their atlas. Packer first reads all tables, then enters all names, so that a line may
 * refer to a later one. Next it draws each distinct picture once, and an index into `arts` is also
 * the index of its place in the atlas. Only then can the sprites be written, as they need those
 * places.
 */
#include "tools/pack/art/SpriteTables.h"

#include "engine/Errors.h"
#include "engine/Json.h"
#include "engine/Numbers.h"
#include "tools/pack/art/Atlas.h"
#include "tools/pack/art/Canvas.h"

namespace {

constexpr float usualDensity = 2;   // texels per pixel
constexpr int firstFreeId = 100000; // above all ids in tables, so that a wrong id finds nothing

/// Splits the text at each `mark`, trims the parts, and leaves out empty ones.
std::vector<std::string> Cells(const std::string& text, char mark) {
    std::vector<std::string> cells;
    std::istringstream stream(text);
    for (std::string cell; std::getline(stream, cell, mark);) {
        // For a blank cell the search gives npos, and npos + 1 is 0, so all of it is erased and
        // the cell is left out.
        cell.erase(cell.find_last_not_of(" \t\r") + 1);
        cell.erase(0, cell.find_first_not_of(" \t"));
        if (!cell.empty()) cells.push_back(cell);
    }
    return cells;
}

/// Parses `count` numbers; a single one counts for all of them.
std::vector<float> Numbers(const std::string& text, size_t count) {
    std::vector<float> numbers;
    for (const std::string& each : Cells(text, ',')) numbers.push_back(Parse<float>(each));
    // With a count of 2, "40" becomes 40, 40.
    if (numbers.size() == 1) numbers.resize(count, float(numbers[0]));
    if (numbers.size() != count) throw FormatError(text + " must be 1 or " + std::to_string(count) + " numbers");
    return numbers;
}
Json AsJson(const std::vector<float>& numbers) { return Json::List(numbers.begin(), numbers.end()); }

// A row of a table. Its names share one picture, and its source is a drawing, another sprite's
// name or the word "clip". `where` is the table's file name and row number for error messages.
struct Line {
    std::string where, source;
    std::vector<std::string> names;
    std::map<std::string, std::string> options;

    std::string Option(const std::string& key, std::string otherwise = {}) const {
        const auto found = options.find(key);
        return found != options.end() ? found->second : otherwise;
    }
};

struct Art {
    Canvas canvas;
    std::string border; // in pixels
};

class Packer {
public:
    explicit Packer(ReadDrawing drawing) : drawing(std::move(drawing)) {}

    void Read(const SpriteTable& table) {
        std::istringstream text(table.text);
        int number = 0;
        for (std::string row; std::getline(text, row);) {
            Line line{table.fileName + ":" + std::to_string(++number)};
            // Cuts off a comment anywhere in the row, not just at its start.
            const std::vector<std::string> cells = Cells(row.substr(0, row.find("//")), '|');
            if (cells.empty()) continue;
            // An equals sign in the first cell makes the whole row settings. They apply to all
            // tables, and a later value replaces an earlier one.
            const bool isSettings = cells[0].find('=') != std::string::npos;
            if (!isSettings && cells.size() < 2) throw FormatError(line.where + ": a sprite needs a picture");
            for (size_t i = isSettings ? 0 : 2; i < cells.size(); i++) {
                const std::vector<std::string> pair = Cells(cells[i], '=');
                if (pair.size() != 2) throw FormatError(line.where + ": " + cells[i] + " is no name=value");
                (isSettings ? settings : line).options[pair[0]] = pair[1];
            }
            if (isSettings) continue;
            line.names = Cells(cells[0], ',');
            line.source = cells[1];
            lines.push_back(std::move(line));
        }
    }

    std::string Pack(const std::string& name) {
        // Must be known before the first ArtOf, because Draw renders with it.
        density = Parse<float>(settings.Option("density", std::to_string(usualDensity)));
        ForEachLine([&](Line& line) { Enter(line); });
        ForEachLine([&](Line& line) {
            if (line.source != "clip") ArtOf(line);
        });
        std::vector<Picture> pictures;
        // The atlas is built from this list, so no picture may be added to `arts` afterwards.
        // Sprite calls ArtOf again, but finds each recipe already there.
        for (const Art& each : arts) pictures.push_back(each.canvas.Pixels());
        const Atlas atlas(pictures);

        Json::List sprites, clips;
        ForEachLine([&](Line& line) {
            for (const std::string& each : line.names)
                if (line.source == "clip") clips.push_back(Clip(line, each));
                else if (byName.at(each) == &line) sprites.push_back(Sprite(line, each, atlas));
        });
        Json json = Json::Map{{"name", name}, {"sprites", sprites}, {"clips", clips}};
        if (const std::string scale = settings.Option("pixelsPerUnit"); !scale.empty())
            json.Set("pixelsPerUnit", Parse<float>(scale));
        // The zero byte separates the JSON from the PNG.
        return json.Dump() + '\0' + atlas.picture.ToPng();
    }

private:
    void ForEachLine(const std::function<void(Line&)>& work) {
        // Adds the table and row to whatever error the work throws; the first one ends the
        // packing.
        for (Line& line : lines) try {
                work(line);
            } catch (const std::exception& error) {
                throw FormatError(line.where + ": " + error.what());
            }
    }

    // If two features define the same name, the first line counts.
    void Enter(const Line& line) {
        if (line.source == "clip") return;
        for (const std::string& name : line.names) {
            if (!byName.emplace(name, &line).second) continue;
            int id = 0;
            // A name that is a number is its own id. The id option goes to the first name only, as
            // ids must differ. Others count up from 100000 by the number of ids so far: after
            // three entered names, the next gets 100003.
            const bool given = TryParse(name, id) || (name == line.names[0] && TryParse(line.Option("id"), id));
            ids[name] = given ? id : firstFreeId + static_cast<int>(ids.size());
            if (!takenIds.insert(ids[name]).second) throw FormatError("the id " + std::to_string(id) + " is taken");
        }
    }

    const Line& Named(const std::string& name) const {
        const auto found = byName.find(name);
        if (found == byName.end()) throw FormatError("there is no sprite " + name);
        return *found->second;
    }

    static bool IsSvg(const Line& line) {
        // "icons.svg#bag" counts as a drawing, too. Other sources are taken for names of sprites.
        return line.source.ends_with(".svg") || line.source.find(".svg#") != std::string::npos;
    }

    Art Draw(const Line& line) {
        // All options of the line are offered as values for the drawing's var( references.
        const std::string svg = ShownDrawing(line.source, line.options, drawing);
        std::string size = line.Option("size");
        // The line's own size comes first. Without one, a drawing marked with data-icon gets the
        // common icon size, and others keep their intrinsic size.
        if (size.empty() && !SvgAttribute(svg, "data-icon").empty()) size = settings.Option("iconSize", "40");
        std::optional<Vector2> wanted;
        if (!size.empty()) wanted = {Numbers(size, 2)[0], Numbers(size, 2)[1]};
        return {Canvas::FromSvg(svg, density, wanted), SvgAttribute(svg, "data-border")};
    }

    /// Returns the index of the line's picture in `arts`. Lines that describe the same picture share one.
    size_t ArtOf(const Line& line, int depth = 0) {
        // Sprites may build on each other, and a circle among them would otherwise never end.
        if (depth > 16) throw FormatError(line.names[0] + " leads back to itself");
        std::string key;
        // Builds the recipe from what changes the pixels. Id, pivot and border don't, and size
        // matters only when a drawing is rendered. The options come sorted from the map, so their
        // order in the table makes no difference.
        for (const auto& [name, value] : line.options)
            if (name != "id" && name != "pivot" && name != "border" && (name != "size" || IsSvg(line)))
                key += "|" + name + "=" + value;
        // Nothing changes the pixels of the other sprite, so its picture is used as it is.
        if (key.empty() && !IsSvg(line)) return ArtOf(Named(line.source), depth + 1);
        key += line.source;
        if (const auto found = artByRecipe.find(key); found != artByRecipe.end()) return found->second;

        // The copy shares its surface with the original, which stays intact because the steps
        // below replace the canvas instead of painting on it. They run in a fixed order: hue and
        // turn affect the sprite but not the plate put under it.
        Art art = IsSvg(line) ? Draw(line) : arts[ArtOf(Named(line.source), depth + 1)];
        if (const std::string hue = line.Option("hue"); !hue.empty())
            art.canvas = art.canvas.Recolored(Parse<float>(hue));
        if (const std::string turn = line.Option("turn"); !turn.empty())
            art.canvas = art.canvas.Turned(Parse(turn) / 90);
        if (const std::string plate = line.Option("on"); !plate.empty()) {
            // Keeps an index, not a reference, as ArtOf may add to `arts` and move its elements.
            const size_t below = ArtOf(Named(plate), depth + 1);
            art.canvas = arts[below].canvas.Under(art.canvas, Parse<float>(line.Option("part", "0.7")));
        }
        arts.push_back(art);
        return artByRecipe[key] = arts.size() - 1;
    }

    Json Sprite(const Line& line, const std::string& name, const Atlas& atlas) {
        const size_t art = ArtOf(line);
        const Rect& at = atlas.places[art];
        // The line's border wins over the one from the drawing.
        const std::string size = line.Option("size"), border = line.Option("border", arts[art].border);
        Json json = Json::Map{
            {"name", name}, {"id", ids.at(name)}, {"texels", AsJson({at.x, at.y, at.width, at.height})},
            {"size", AsJson(size.empty() ? std::vector{at.width / density, at.height / density} : Numbers(size, 2))}};
        if (!border.empty()) json.Set("border", AsJson(Numbers(border, 4)));
        if (const std::string pivot = line.Option("pivot"); !pivot.empty())
            json.Set("pivot", AsJson(Numbers(pivot, 2)));
        return json;
    }

    Json Clip(const Line& line, const std::string& name) {
        Json::List frames;
        for (const std::string& frame : Cells(line.Option("frames"), ',')) {
            // Called only for its error, which names a frame that doesn't exist.
            Named(frame);
            frames.push_back(ids.at(frame));
        }
        if (frames.empty()) throw FormatError("a clip needs frames");
        int id = 0;
        if (!TryParse(name, id)) id = Parse(line.Option("id", std::to_string(firstFreeId)));
        return Json::Map{{"name", name}, {"id", id}, {"fps", Parse<float>(line.Option("fps", "10"))},
                         {"once", line.Option("once") == "1"}, {"frames", frames}};
    }

    ReadDrawing drawing;
    Line settings;
    float density = usualDensity;
    std::vector<Line> lines;
    // Points into `lines`, so no line may be added once Enter has run.
    std::map<std::string, const Line*> byName;
    std::map<std::string, int> ids;
    std::set<int> takenIds;
    std::vector<Art> arts;
    std::map<std::string, size_t> artByRecipe;
};

} // namespace

std::string PackSprites(const std::string& collectionName, const std::vector<SpriteTable>& tables,
                        const std::function<std::string(const std::string&)>& drawing) {
    Packer packer(drawing);
    for (const SpriteTable& table : tables) packer.Read(table);
    return packer.Pack(collectionName);
}

std::string SvgToPng(const std::string& svg) {
    // Read before the values are filled in, so it must be a plain number. With 3, a drawing of 100
    // pixels gets 300 texels.
    const std::string density = SvgAttribute(svg, "data-density");
    return Canvas::FromSvg(WithValues(svg, {}), density.empty() ? usualDensity : Parse<float>(density))
        .Pixels()
        .ToPng();
}
