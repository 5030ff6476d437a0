#include "engine/Errors.h"
#include "tools/pack/Converter.h"
#include "tools/pack/art/Canvas.h"
#include "tools/pack/art/SpriteTables.h"

#include <sstream>

// A line makes a picture of a drawing, and its alpha map. The picture keeps its own transparency, so the map is white.
CONVERTER(".pictures") {
    const std::string white = SvgToPng(WithValues(job.Read("assets/_Drawings/flat.svg"), {}));
    std::istringstream lines(job.Text());
    for (std::string line; std::getline(lines, line);) {
        std::erase(line, '|');
        std::istringstream words(line);
        std::string name, drawing;
        if (!(words >> name >> drawing) || name.starts_with("//")) continue;
        std::map<std::string, std::string> values;
        for (std::string word; words >> word;) {
            const size_t sign = word.find('=');
            if (sign == word.npos) throw FormatError(name + ": " + word + " has no value");
            values[word.substr(0, sign)] = word.substr(sign + 1);
        }
        job.Write(name + ".png", SvgToPng(WithValues(job.Read(job.folder + drawing), values)));
        job.Write(name + "_A.png", white);
    }
}
