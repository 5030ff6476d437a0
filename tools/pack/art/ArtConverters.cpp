#include "tools/pack/Converter.h"
#include "tools/pack/art/Canvas.h"
#include "tools/pack/art/SpriteTables.h"

#include <sstream>

static std::string SharedDrawing(Pack::Job& job, const std::string& name) {
    return job.Read((name.starts_with("map_") ? "sample/assets/_Drawings/" : "assets/_Drawings/") + name);
}

/// Renders a drawing as PNG. It may show other drawings: shared ones, or some near its own file.
static std::string Png(Pack::Job& job, const std::string& svg) {
    const auto shown = [&](const std::string& name) {
        const bool isNear = name.starts_with('_') || name.starts_with("../");
        return isNear ? job.Read(job.folder + name) : SharedDrawing(job, name);
    };
    return SvgToPng(WithDrawings(svg, shown));
}

CONVERTER(".svg") { job.Write(job.name + ".png", Png(job, WithValues(job.Text(), {}))); }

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

// Each line makes a picture from a drawing, and a white alpha map, as the picture is transparent by itself.
CONVERTER(".pictures") {
    const std::string white = SvgToPng(SharedDrawing(job, "flat.svg"));
    std::istringstream lines(job.Text());
    for (std::string line; std::getline(lines, line);) {
        std::erase(line, '|');
        std::istringstream words(line);
        std::string name, drawing;
        if (!(words >> name >> drawing) || name.starts_with("//")) continue;
        job.Write(name + ".png", Png(job, WithValues(job.Read(job.folder + drawing), NamedValues(words))));
        job.Write(name + "_A.png", white);
    }
}
