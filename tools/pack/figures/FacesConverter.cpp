// Makes pictures of faces from pieces of drawings (README.md).
#include "engine/Errors.h"
#include "tools/pack/art/Canvas.h"
#include "tools/pack/figures/Script.h"

// Works in one pass: piece statements collect fragments of SVG and face statements join them into
// a drawing, so a piece must come before the first face that names it.
CONVERTER(".faces") {
    std::map<std::string, std::string> pieces;
    Figures::RunScript(job, [&](Figures::Statement& s) {
        const std::string word = s.Word(), name = s.Word();
        if (word == "piece") {
            // Appends, because a statement ends with its line: a longer piece is continued by
            // repeating its name.
            pieces[name] += s.Rest();
            return void(pieces[name]);
        }
        if (word != "face") throw FormatError("unknown: " + word);
        std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' width='130' height='130'>";
        while (!s.Ended()) {
            const auto piece = pieces.find(s.Word());
            if (piece == pieces.end()) throw FormatError("an unknown piece");
            // Pieces named later are painted over earlier ones.
            svg += piece->second;
        }
        svg += "</svg>";
        job.Write(name + ".png", Canvas::FromSvg(svg, 1.2f).Pixels().ToPng());
        job.Write(name + "_Large.png", Canvas::FromSvg(svg, 3.8f).Pixels().ToPng());
    });
}
