#pragma once
#include <map>
#include <span>
#include <string>
#include <vector>

/// A name that a source file declares outside of functions and classes.
struct SourceName {
    std::string name;
    std::string meaning;    // the target of an alias or `using`, which may be repeated in other files; otherwise empty
    bool isType = false;    // including forward declarations
    bool isPrivate = false; // static, or in an anonymous namespace
};

/// Reads the names that source files declare, just well enough to tell whether the files could be compiled as one.
class SourceNames {
public:
    /// The names declared in the file, and those imported by `using enum` and `using namespace` from files read before.
    std::vector<SourceName> Of(const std::string& path);

private:
    using Tokens = std::vector<std::string>;
    using Part = std::span<const std::string>;
    struct Scope {
        std::string name; // the innermost namespace or class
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
    std::map<std::string, Tokens> members;     // by namespace
};
