#pragma once
#include "tools/pack/Converter.h"

#include <functional>
#include <sstream>

namespace Figures {

/// The words of one statement. What is asked for and isn't there throws.
class Statement {
public:
    explicit Statement(const std::string& text) : words(text) {}
    bool Ended();
    std::string Word(); // quotes keep several together
    std::string WordOr(const std::string& fallback) { return Ended() ? fallback : Word(); }
    float Number();
    float NumberOr(float fallback) { return Ended() ? fallback : Number(); }
    std::vector<float> Numbers(); // all that are left
    std::string Rest();

private:
    std::istringstream words;
};

/// Hands on the statements of the job's file, with what it uses read and what it defines filled in (README.md).
void RunScript(Pack::Job& job, const std::function<void(Statement&)>& run);

} // namespace Figures
