#include "engine/Errors.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "tools/pack/Converter.h"

// Makes the texts that come with the app from lines of `id | EN | KR | TW | CH | JP | TH | FR | DE`, as in the sample
// world's table. Missing languages get the English text. The client reads columns separated by tabs, Korean first.
CONVERTER(".texts") {
    constexpr size_t languages = 8;
    std::string table;
    std::map<int, std::string> owners;
    for (const std::string& file : job.files)
        for (const std::string& line : Text::Split(job.Read(file), "\n")) {
            if (Text::IsBlank(line) || line.starts_with("//")) continue;
            std::vector<std::string> cells = Text::Split(line, "|");
            for (std::string& cell : cells) cell = Text::Trim(cell);
            int id;
            if (cells.size() < 2 || cells.size() > 1 + languages || !TryParse(cells[0], id))
                throw FormatError(file + ": '" + line + "' is no text");
            if (const auto [owner, isNew] = owners.try_emplace(id, file); !isNew)
                throw FormatError("text " + cells[0] + " stands in " + owner->second + " and in " + file);
            cells.resize(1 + languages);
            for (std::string& cell : cells)
                if (cell.empty()) cell = cells[1];
            std::swap(cells[1], cells[2]);
            table += Text::Join("\t", cells) + "\n";
        }
    job.Write(job.name + ".txt", table);
}
