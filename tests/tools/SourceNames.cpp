#include "tests/tools/SourceNames.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>
#include <utility>

namespace {

bool IsWord(const std::string& token) { return std::isalpha(static_cast<unsigned char>(token[0])) || token[0] == '_'; }

size_t ClosingOf(std::span<const std::string> tokens, size_t at, const std::string& closing) {
    const std::string opening = tokens[at];
    for (int depth = 0; at < tokens.size(); at++) {
        if (tokens[at] == opening) depth++;
        else if (tokens[at] == closing && tokens[at - 1] != "-" && --depth == 0) return at; // ignores "->"
    }
    return tokens.size();
}

/// Removes template arguments.
std::vector<std::string> Plain(const std::vector<std::string>& tokens) {
    std::vector<std::string> plain;
    for (size_t at = 0; at < tokens.size(); at++) {
        const bool isList = tokens[at] == "<" && at > 0 && IsWord(tokens[at - 1]);
        const size_t end = isList ? ClosingOf(tokens, at, ">") : tokens.size();
        if (end < tokens.size()) at = end;
        else plain.push_back(tokens[at]);
    }
    return plain;
}

std::vector<std::span<const std::string>> BetweenCommas(std::span<const std::string> tokens) {
    std::vector<std::span<const std::string>> parts;
    while (!tokens.empty()) {
        const size_t end = std::ranges::find(tokens, ",") - tokens.begin();
        if (end > 0) parts.push_back(tokens.first(end));
        tokens = tokens.subspan(std::min(end + 1, tokens.size()));
    }
    return parts;
}

} // namespace

std::vector<SourceName> SourceNames::Of(const std::string& path) {
    std::stringstream text;
    text << std::ifstream(path).rdbuf();
    found.clear();
    Read(TokensOf(text.str()), {});
    return std::move(found);
}

/// Splits source code into words, numbers and punctuation, without comments, strings and preprocessor lines.
SourceNames::Tokens SourceNames::TokensOf(const std::string& text) {
    const auto behind = [&](const std::string& end, size_t at) {
        return std::min(text.find(end, at), text.size()) + end.size();
    };
    Tokens tokens;
    for (size_t at = 0; at < text.size();) {
        const char c = text[at];
        if (std::isalnum(static_cast<unsigned char>(c)) || c == '_') {
            const size_t start = at;
            while (at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '_' ||
                                        (text[at] == '\'' && std::isdigit(c))))
                at++;
            tokens.push_back(text.substr(start, at - start));
        } else if (c == '#') {
            do at = behind("\n", at);
            while (at >= 2 && at < text.size() && text[at - 2] == '\\');
        } else if (text.compare(at, 2, "//") == 0) {
            at = behind("\n", at);
        } else if (text.compare(at, 2, "/*") == 0) {
            at = behind("*/", at);
        } else if (c == '"' && !tokens.empty() && tokens.back() == "R") {
            at = behind(")" + text.substr(at + 1, text.find('(', at) - at - 1) + "\"", at);
        } else if (c == '"' || c == '\'') {
            for (at++; at < text.size() && text[at] != c; at++)
                if (text[at] == '\\') at++;
            at++;
        } else if (text.compare(at, 2, "::") == 0) {
            tokens.push_back("::");
            at += 2;
        } else {
            if (!std::isspace(static_cast<unsigned char>(c))) tokens.emplace_back(1, c);
            at++;
        }
    }
    return tokens;
}

/// Splits the code into declarations. In these, an opening bracket stands for everything up to the closing one.
void SourceNames::Read(Part tokens, const Scope& scope) {
    static const std::map<std::string, std::string> closings = {{"(", ")"}, {"[", "]"}, {"{", "}"}};
    Tokens declaration;
    Part body;
    const auto end = [&] {
        if (!declaration.empty()) Declare(std::exchange(declaration, {}), std::exchange(body, {}), scope);
    };
    for (size_t at = 0; at < tokens.size(); at++) {
        const std::string& token = tokens[at];
        const bool isAccess = token == ":" && declaration.size() == 1 && declaration[0] != "enum";
        if (isAccess) declaration.clear();
        else if (token == ";") end();
        else if (!closings.contains(token)) declaration.push_back(token);
        if (!closings.contains(token)) continue;

        const size_t last = ClosingOf(tokens, at, closings.at(token));
        const Part inside = tokens.subspan(at + 1, std::min(last, tokens.size()) - at - 1);
        at = last;
        const bool isNamespace =
            !declaration.empty() && token == "{" &&
            (declaration[0] == "namespace" || (declaration[0] == "inline" && declaration[1] == "namespace"));
        if (isNamespace) {
            const bool isNamed = declaration.back() != "namespace";
            Read(inside, {isNamed ? declaration.back() : scope.name, scope.isPrivate || !isNamed});
            declaration.clear();
            continue;
        }
        const bool isFunction =
            token == "{" && std::ranges::count(declaration, "(") && !std::ranges::count(declaration, "=");
        const bool isMacro = token == "(" && declaration.size() == 1 && declaration[0].starts_with("NAMED_");
        declaration.push_back(token);
        if (body.empty()) body = inside;
        const std::string next = at + 1 < tokens.size() ? tokens[at + 1] : "";
        if (isMacro || (isFunction && next != "," && next != "{")) end();
    }
}

void SourceNames::Declare(Tokens declaration, Part body, const Scope& scope) {
    std::string meaning;
    for (const std::string& token : declaration) meaning += token + " ";
    declaration = Plain(declaration);

    static const std::set<std::string> specifiers = {"template", "static", "constexpr",    "const",
                                                     "inline",   "extern", "thread_local", "constinit"};
    Scope own = scope;
    if (std::ranges::count(declaration, "static")) own.isPrivate = true;
    const auto first = std::ranges::find_if(declaration, [](auto& token) { return !specifiers.contains(token); });
    declaration.erase(declaration.begin(), first);
    if (declaration.size() < 2) return;

    static const std::set<std::string> types = {"struct", "class", "union", "enum"};
    const std::string& kind = declaration[0];
    if (kind == "using" || kind == "namespace") return DeclareUsing(declaration, meaning, own);
    if (types.contains(kind) || kind.starts_with("NAMED_")) return DeclareType(declaration, body, own);
    if (scope.isClass) return;

    const auto assigned = std::ranges::find(declaration, "=");
    const auto parameters = std::find(declaration.begin(), assigned, "(");
    if (parameters == assigned) return DeclareVariables(declaration, own);
    const auto name = parameters - 1; // without a return type before the name it is a macro, and after "::" a member
    if (name > declaration.begin() && IsWord(*name) && *(name - 1) != "::" && *(name - 1) != "~")
        Add({.name = *name}, own);
}

void SourceNames::DeclareUsing(const Tokens& declaration, const std::string& meaning, const Scope& scope) {
    const std::string &last = declaration.back(), &second = declaration[1];
    if (declaration.size() > 3 && declaration[2] == "=") {
        Add({.name = second, .meaning = meaning, .isType = true}, scope);
    } else if (!scope.name.empty()) {
        return; // the imported names are visible only in this scope
    } else if (second == "enum") {
        const size_t count = declaration.size();
        const std::string full = count > 4 ? declaration[count - 3] + "::" + last : last;
        for (const std::string& each : enumerators[enumerators.contains(full) ? full : last])
            Add({.name = each, .meaning = "enum " + last}, scope);
    } else if (second == "namespace") {
        for (const std::string& each : members[last]) Add({.name = each, .meaning = "namespace " + last}, scope);
    }
}

void SourceNames::DeclareType(const Tokens& declaration, Part body, const Scope& scope) {
    const bool isMacro = declaration[0].starts_with("NAMED_"), isEnum = isMacro || declaration[0] == "enum";
    const bool isScoped = declaration[1] == "class" || declaration[1] == "struct";
    const auto name = declaration.begin() + 1 + isScoped;
    if (isEnum) {
        const std::string& type = isMacro ? body[0] : *name;
        Tokens values;
        for (const Part& each : BetweenCommas(body)) values.push_back(each[0]);
        if (isMacro) values.erase(values.begin(), values.begin() + 2); // skips the enum's name and type
        if (!values.empty()) enumerators[type] = enumerators[scope.name + "::" + type] = values;
        if (isMacro) return Add({.name = type, .isType = true}, scope);
        if (!isScoped)
            for (const std::string& each : values) Add({.name = each}, scope);
    } else if (IsWord(*name)) {
        Read(body, {.name = *name, .isPrivate = scope.isPrivate, .isClass = true});
    }
    const bool isMember = name + 1 < declaration.end() && *(name + 1) == "::";
    if (IsWord(*name) && !isMember) Add({.name = *name, .isType = true}, scope);
    const auto contents = std::ranges::find(declaration, "{");
    if (contents != declaration.end()) DeclareVariables({contents, declaration.end()}, scope);
}

/// Adds the last word of each comma-separated part, without its initial value.
void SourceNames::DeclareVariables(Part declaration, const Scope& scope) {
    static const std::set<std::string> values = {"=", "{", "[", "("};
    for (const Part& each : BetweenCommas(declaration)) {
        const auto value =
            std::find_if(each.begin() + 1, each.end(), [](auto& token) { return values.contains(token); });
        const auto name = value - 1;
        if (IsWord(*name) && (name == each.begin() || *(name - 1) != "::")) Add({.name = *name}, scope);
    }
}

void SourceNames::Add(SourceName name, const Scope& scope) {
    if (scope.isClass) return;
    name.isPrivate = scope.isPrivate;
    if (scope.name.empty()) found.push_back(std::move(name));
    else members[scope.name].push_back(name.name);
}
