#include "tools/pack/Converter.h"
#include "tools/pack/art/Canvas.h"
#include "tools/pack/art/SpriteTables.h"

#include <sstream>

static std::string SharedDrawing(Pack::Job& job, const std::string& name) {
    return job.Read((name.starts_with("map_") ? "sample/assets/_Drawings/" : "assets/_Drawings/") + name);
}

CONVERTER(".svg") { job.Write(job.name + ".png", SvgToPng(job.Text())); }

CONVERTER(".sprites") {
    std::vector<SpriteTable> tables;
    for (const std::string& file : job.files)
        if (file.ends_with(".txt")) tables.push_back({file, job.Read(file)});
    const auto drawing = [&](const std::string& name) {
        const auto isIt = [&](const std::string& file) { return file.ends_with("/" + name); };
        const auto own = std::ranges::find_if(job.files, isIt);
        return own != job.files.end() ? job.Read(*own) : SharedDrawing(job, name);
    };
    job.Write(job.name + ".sprites", PackSprites(job.name, tables, drawing));
}

// A line makes a picture of a drawing, and its alpha map. The picture keeps its own transparency, so the map is white.
CONVERTER(".pictures") {
    const std::string white = SvgToPng(SharedDrawing(job, "flat.svg"));
    const auto drawing = [&](const std::string& name) {
        const bool isOwn = name.starts_with('_') || name.starts_with("../");
        return isOwn ? job.Read(job.folder + name) : SharedDrawing(job, name);
    };
    std::istringstream lines(job.Text());
    for (std::string line; std::getline(lines, line);) {
        std::erase(line, '|');
        std::istringstream words(line);
        std::string name, own;
        if (!(words >> name >> own) || name.starts_with("//")) continue;
        const std::string svg = WithValues(job.Read(job.folder + own), NamedValues(words));
        job.Write(name + ".png", SvgToPng(WithDrawings(svg, drawing)));
        job.Write(name + "_A.png", white);
    }
}
