#include "app/title/intro/popups/InputPopupLineSpace.h"

#include "engine/Text.h"
#include "engine/Tween.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/controls/CustomInputText.h"

COMPONENT(InputPopupLineSpace);

using std::ranges::all_of, std::ranges::any_of;

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsAlnum(char c) { return IsDigit(c) || IsLetter(c); }
bool IsWord(char c) { return IsAlnum(c) || c == '_' || (c & 0x80); } // includes letters of other scripts

bool HasWhiteSpace(std::string_view text) {
    for (size_t start = 0, end; start < text.size(); start = end) {
        for (end = start + 1; end < text.size() && (text[end] & 0xc0) == 0x80;) end++;
        if (Text::Trim(text.substr(start, end - start)).empty()) return true;
    }
    return false;
}

bool IsLocalPart(std::string_view part) {
    if (part.starts_with('"')) return part.size() >= 3 && part.ends_with('"') && !part.ends_with("\\\"");
    const auto allowed = [](char c) {
        return IsWord(c) || std::string_view(".-!#$%&'*+/=?^{}|~`").find(c) != std::string::npos;
    };
    return !part.empty() && IsAlnum(part.front()) && IsAlnum(part.back()) && part.find("..") == part.npos &&
           all_of(part, allowed);
}

bool IsDomain(std::string_view domain) {
    if (domain.starts_with('[')) {
        if (!domain.ends_with(']')) return false;
        const auto groups = Text::Split(domain.substr(1, domain.size() - 2), ".");
        return groups.size() == 4 && all_of(groups, [](const std::string& group) {
                   return !group.empty() && group.size() <= 3 && all_of(group, IsDigit);
               });
    }
    const auto labels = Text::Split(domain, ".");
    const auto isLabel = [](const std::string& label) {
        return !label.empty() && IsAlnum(label[0]) && all_of(label, [](char c) { return IsWord(c) || c == '-'; });
    };
    if (labels.size() < 2 || !all_of(labels, isLabel)) return false;
    const std::string& top = labels.back();
    return top.size() >= 2 && top.size() <= 24 && IsAlnum(top.back()) &&
           all_of(top, [](char c) { return IsAlnum(c) || c == '-'; });
}

} // namespace

eInputPopupErrorType InputPopupLineSpace::CheckID(std::string_view id) {
    using enum eInputPopupErrorType;
    if (id.empty()) return IS_EMPTY_ID;
    if (HasWhiteSpace(id)) return WHITE_SPACE_ID;
    const size_t at = id.rfind('@');
    return at != id.npos && IsLocalPart(id.substr(0, at)) && IsDomain(id.substr(at + 1)) ? NONE : WRONG_PATTERN_ID;
}

eInputPopupErrorType InputPopupLineSpace::CheckPW(std::string_view password) {
    using enum eInputPopupErrorType;
    if (password.empty()) return IS_EMPTY_PW;
    if (HasWhiteSpace(password)) return WHITE_SPACE_PW;
    const bool fits =
        password.size() >= 8 && all_of(password, IsAlnum) && any_of(password, IsLetter) && any_of(password, IsDigit);
    return fits ? NONE : WRONG_PATTERN_PW;
}

const std::string& InputPopupLineSpace::Text() const { return inputText->Text(); }

bool InputPopupLineSpace::ValidateInputText_ID() {
    errType = CheckID(Text());
    return ShowValidationIcon(errType == eInputPopupErrorType::NONE);
}
bool InputPopupLineSpace::ValidateInputText_PW() {
    errType = CheckPW(Text());
    return ShowValidationIcon(errType == eInputPopupErrorType::NONE);
}

bool InputPopupLineSpace::ValidateInputText(std::string_view target) {
    return ShowValidationIcon(!Text().empty() && Text() == Text::Trim(target));
}

bool InputPopupLineSpace::ShowValidationIcon(bool isValid) const {
    Tweens::Fade(validationSuccessIcon, isValid, 0.3f);
    Tweens::Fade(validationFailIcon, !isValid, 0.3f);
    return isValid;
}

void InputPopupLineSpace::NameFields(Fields& f) {
    f("inputText", inputText);
    f("validationSuccessIcon", validationSuccessIcon);
    f("validationFailIcon", validationFailIcon);
}
