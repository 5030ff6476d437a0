#pragma once
#include "tools/pack/Converter.h"

#include <functional>
#include <sstream>

namespace Figures {

/// Reads the words of one statement; throws if one is missing.
class Statement {
public:
    explicit Statement(const std::string& text) : words(text) {}
    bool Ended();
    std::string Word(); // several words in quotes count as one
    std::string WordOr(const std::string& fallback) { return Ended() ? fallback : Word(); }
    float Number();
    float NumberOr(float fallback) { return Ended() ? fallback : Number(); }
    std::vector<float> Numbers(); // the remaining words of the statement
    std::string Rest();

private:
    std::istringstream words;
};

/// Calls `run` for each statement of the job's file, including those of files it uses, with definitions expanded
/// (README.md).
void RunScript(Pack::Job& job, const std::function<void(Statement&)>& run);

} // namespace Figures
