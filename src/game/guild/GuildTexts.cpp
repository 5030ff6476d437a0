#include "game/guild/GuildTexts.h"

#include "engine/Text.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

bool IsFitForGuild(const std::string& text, const GuildTextRule& rule, std::function<void()> clear) {
    static constexpr int commaText = 269732;
    const auto refuse = [&](int textId, std::function<void()> onOk = {}) {
        OrvaneUIManager::YesPopup(textId, std::move(onOk));
        return false;
    };
    if (text.empty()) return refuse(rule.emptyText);
    if (Text::Length(text) > rule.longest) return refuse(rule.tooLongText);
    if (text.find(',') != text.npos) return refuse(commaText);
    if (CommonUtil::ProhibitedWordExist(text, {ProhibitWordType::Chat}))
        return refuse(RefusalTexts::BadWord, std::move(clear));
    return true;
}
