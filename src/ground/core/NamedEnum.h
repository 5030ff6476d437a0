#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

/*
A plain enum that knows the names of its enumerators, for TextOf, Format, templates and Enums:

    NAMED_ENUM(GenderType, int,
        NONE = 0,
        MALE = 1,
        FEMALE,
    )

A value must be a whole number or the name of an earlier enumerator. Inside a class, use NAMED_MEMBER_ENUM.
*/
#define NAMED_ENUM(Type, Underlying, ...)         \
    enum class Type : Underlying { __VA_ARGS__ }; \
    ENUM_NAMES(inline, Type, #__VA_ARGS__)
#define NAMED_MEMBER_ENUM(Type, Underlying, ...)  \
    enum class Type : Underlying { __VA_ARGS__ }; \
    ENUM_NAMES(friend, Type, #__VA_ARGS__)

#define ENUM_NAMES(prefix, Type, declaration)          \
    prefix const EnumMembers& MembersOf(Type) {        \
        static const EnumMembers members(declaration); \
        return members;                                \
    }                                                  \
    prefix std::string_view EnumName(Type value) { return MembersOf(value).NameOf(static_cast<int64_t>(value)); }

/// The enumerators of an enum, read from the text of its declaration. The text isn't copied, so it must stay valid.
class EnumMembers {
public:
    struct Member {
        std::string_view name;
        int64_t value;
    };
    explicit EnumMembers(std::string_view declaration);
    ~EnumMembers();

    /// The name of the first enumerator with that value; empty if there is none.
    std::string_view NameOf(int64_t value) const;
    /// Accepts a name, a decimal number, or names separated by commas, whose bits are combined. Throws ArgumentError
    /// for anything else.
    int64_t ValueOf(std::string_view text) const;
    const std::vector<Member>& All() const { return members; } // ascending by value

private:
    int64_t Named(std::string_view name) const;
    std::vector<Member> members;
};
