#include "ground/data/texts/cText.h"

#include "engine/Format.h"
#include "engine/Log.h"
#include "ground/data/texts/LanguageDataManager.h"

namespace cText {

std::string GetText(int id) {
    std::string text = GetText(id, "TEXT_ERROR");
    if (id != 0 && text == "TEXT_ERROR" && OrvaneDataManager::Instance()) PlatformLog::Error(Format("no text {0}", id));
    return text;
}
std::string GetText(int id, std::string_view defaultValue) {
    if (!OrvaneDataManager::Instance()) return std::string(defaultValue); // created for the title's first text
    return LanguageDataManager::Instance()->GetLanguageByID(id, defaultValue);
}
std::string GetTextCode(int id, int errCode) { return Format("{0}\n[{1}]", GetText(id), errCode); }
std::string GetTextMessage(int id, std::string_view msg) {
    return msg.empty() ? GetText(id) : Format("{0}\n[{1}]", GetText(id), msg);
}

} // namespace cText
