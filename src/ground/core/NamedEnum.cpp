#include "ground/core/NamedEnum.h"

#include "engine/Errors.h"
#include "engine/Numbers.h"

#include <algorithm>

namespace {

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    return text.substr(0, text.find_last_not_of(blanks) + 1);
}

std::vector<std::string_view> BetweenCommas(std::string_view text) {
    std::vector<std::string_view> pieces;
    for (size_t start = 0, end; start <= text.size(); start = end + 1) {
        end = std::min(text.find(',', start), text.size());
        pieces.push_back(Trimmed(text.substr(start, end - start)));
    }
    return pieces;
}

} // namespace

EnumMembers::EnumMembers(std::string_view declaration) {
    int64_t value = 0;
    for (const std::string_view member : BetweenCommas(declaration)) {
        if (member.empty()) continue; // after a trailing comma
        const size_t equals = member.find('=');
        if (equals != std::string_view::npos) value = ValueOf(member.substr(equals + 1));
        members.push_back({Trimmed(member.substr(0, equals)), value++});
    }
    std::ranges::stable_sort(members, {}, &Member::value);
}

EnumMembers::~EnumMembers() = default;

std::string_view EnumMembers::NameOf(int64_t value) const {
    const auto found = std::ranges::lower_bound(members, value, {}, &Member::value);
    return found != members.end() && found->value == value ? found->name : "";
}

int64_t EnumMembers::ValueOf(std::string_view text) const {
    int64_t value = 0;
    if (TryParse(text, value)) return value;
    for (const std::string_view name : BetweenCommas(text)) value |= Named(name);
    return value;
}

int64_t EnumMembers::Named(std::string_view name) const {
    const auto found = std::ranges::find(members, name, &Member::name);
    if (found == members.end()) throw ArgumentError("No member is named '" + std::string(name) + "'", "text");
    return found->value;
}
