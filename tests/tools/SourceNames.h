#pragma once
#include <map>
#include <span>
#include <string>
#include <vector>

/// A name that a source file gives to something outside of functions and classes.
struct SourceName {
    std::string name;
    std::string meaning;    // what an alias or a `using` stands for, which others may repeat; else empty
    bool isType = false;    // also one that is only announced
    bool isPrivate = false; // static, or in a namespace without a name
};

/// Reads from the text of source files what they name: enough to tell whether they could compile as one.
class SourceNames {
public:
    /// The file's own names, and those that its `using enum` and `using namespace` bring from the files read before.
    std::vector<SourceName> Of(const std::string& path);

private:
    using Tokens = std::vector<std::string>;
    using Part = std::span<const std::string>;
    struct Scope {
        std::string name; // of the innermost namespace or class
        bool isPrivate = false, isClass = false;
    };
    static Tokens TokensOf(const std::string& text);
    void Read(Part tokens, const Scope& scope);
    void Declare(Tokens declaration, Part body, const Scope& scope);
    void DeclareUsing(const Tokens& declaration, const std::string& meaning, const Scope& scope);
    void DeclareType(const Tokens& declaration, Part body, const Scope& scope);
    void DeclareVariables(Part declaration, const Scope& scope);
    void Add(SourceName name, const Scope& scope);

    std::vector<SourceName> found;
    std::map<std::string, Tokens> enumerators; // by "Enum" and "Owner::Enum"
    std::map<std::string, Tokens> members;     // by the namespace
};
