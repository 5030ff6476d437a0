#include "tools/pack/Converter.h"
#include "tools/pack/art/SpriteTables.h"

CONVERTER(".svg") { job.Write(job.name + ".png", SvgToPng(job.Text())); }

CONVERTER(".sprites") {
    std::vector<SpriteTable> tables;
    for (const std::string& file : job.files)
        if (file.ends_with(".txt")) tables.push_back({file, job.Read(file)});
    const auto drawing = [&](const std::string& name) {
        const auto isIt = [&](const std::string& file) { return file.ends_with("/" + name); };
        if (const auto own = std::ranges::find_if(job.files, isIt); own != job.files.end()) return job.Read(*own);
        return job.Read((name.starts_with("map_") ? "sample/assets/_Drawings/" : "assets/_Drawings/") + name);
    };
    job.Write(job.name + ".sprites", PackSprites(job.name, tables, drawing));
}
