/*
 * Splits a script into statements and hands them to a callback. Script cuts the lines at comments
 * and semicolons, records and expands definitions, follows use statements, and passes the rest on
 * as a Statement, which is read once from left to right. Used files and expanded definitions go
 * through the same Run, so they may use and call others in turn.
 */
#include "tools/pack/figures/Script.h"

#include "engine/Errors.h"

#include <iomanip>

namespace Figures {

bool Statement::Ended() { return (words >> std::ws).eof(); }

std::string Statement::Word() {
    std::string word;
    if (!(words >> std::quoted(word))) throw FormatError("a word is missing");
    return word;
}

float Statement::Number() {
    float number;
    if (!(words >> number)) throw FormatError("a number is missing");
    return number;
}

std::vector<float> Statement::Numbers() {
    std::vector<float> all;
    while (!Ended()) all.push_back(Number());
    return all;
}

std::string Statement::Rest() {
    std::string rest;
    std::getline(words >> std::ws, rest);
    return rest;
}

namespace {

struct Script {
    Pack::Job& job;
    const std::function<void(Statement&)>& run;
    std::map<std::string, std::vector<std::string>> definitions;
    std::vector<std::string>* defining = nullptr;
    std::set<std::string> used;

    void Read(const std::string& file) {
        std::istringstream lines(job.Read(file));
        int number = 1;
        for (std::string line; std::getline(lines, line); number++) {
            std::istringstream statements(line.substr(0, line.find("//")));
            try {
                for (std::string text; std::getline(statements, text, ';');) Run(text);
            } catch (const std::exception& error) {
                // A mistake in a used file collects the places in both files, the outer one first;
                // one in a definition gets the line of the call.
                throw FormatError(file + ":" + std::to_string(number) + ": " + error.what());
            }
        }
    }

    void Run(const std::string& text) {
        Statement statement(text);
        if (statement.Ended()) return;
        const std::string first = statement.Word();
        // Tested before defining, so that statements up to the end are stored as raw text, with
        // their $ places unfilled.
        if (first == "end") defining = nullptr;
        else if (defining) defining->push_back(text);
        else if (first == "define") defining = &(definitions[statement.Word()] = {});
        else if (first == "use") Use(statement.Word());
        else if (const auto found = definitions.find(first); found != definitions.end())
            Expand(found->second, statement);
        else run(statement = Statement(text));
    }

    void Use(const std::string& name) {
        // The name is inserted before the file is read, so files that use each other don't recurse
        // forever.
        if (used.insert(name).second) Read("sample/assets/_figures/" + name + ".figure");
    }

    void Expand(const std::vector<std::string>& body, Statement& call) {
        std::vector<std::string> arguments;
        while (!call.Ended()) arguments.push_back(call.Word());
        for (std::string text : body) {
            for (size_t at = 0; (at = text.find('$', at)) != text.npos;) {
                // The place $1 has index 0. Arguments that the call leaves out become nothing, so
                // numbers at the end of a statement can fall back to their defaults.
                const auto index = static_cast<size_t>(text[at + 1] - '1');
                text.replace(at, 2, index < arguments.size() ? arguments[index] : "");
            }
            Run(text);
        }
    }
};

} // namespace

void RunScript(Pack::Job& job, const std::function<void(Statement&)>& run) { Script{job, run}.Read(job.path); }

} // namespace Figures
