#include "user/chat/ChatTypes.h"

#include "engine/Format.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/chat/ChatData.h"

using enum E_COMMON_TEXTLAYOUT_STYLE;

static constexpr int LocalPrefix = 262755, DungeonPrefix = 262754, PartyName = 250106, MegaphoneName = 269892,
                     LuxuryMegaphoneName = 269893;
static constexpr int ChannelTab = 264107, PartyTab = 262226, LocalTab = 260078, DungeonTab = 262061;

bool IsDungeonChat() { return GameSceneManager::Instance()->CurScene() == GameScene::MultiDungeon; }

const ChatType& ChatType::Of(E_CHAT_TYPE type) {
    using enum E_CHAT_TAP_TYPE;
    // clang-format off
    static const ChatType types[] = { // same order as E_CHAT_TYPE
        {NORMAL, 262751, CHATTING_LINE_NORMAL_ME, CHATTING_LINE_NORMAL_ALL, CHATTING_PORTRAIT_LINE_NORMAL_ME,
         CHATTING_PORTRAIT_LINE_NORMAL_ALL, "scene_balloon_1", "scene_balloon_2"},
        {GUILD, 262752, CHATTING_LINE_GUILD_ME, CHATTING_LINE_GUILD_ALL, CHATTING_PORTRAIT_LINE_GUILD_ME,
         CHATTING_PORTRAIT_LINE_GUILD_ALL, "scene_balloon_3", "scene_balloon_4"},
        {WHISPER, 262753, CHATTING_LINE_WHISPHER_ME, CHATTING_LINE_WHISPHER_ALL, CHATTING_PORTRAIT_LINE_WHISPHER_ME,
         CHATTING_PORTRAIT_LINE_WHISPHER_ALL, "scene_balloon_9", "scene_balloon_10"},
        {LOCAL, LocalPrefix, CHATTING_LINE_LOCAL_ME, CHATTING_LINE_LOCAL_ALL, CHATTING_PORTRAIT_LINE_LOCAL_ME,
         CHATTING_PORTRAIT_LINE_LOCAL_ALL, "scene_balloon_7", "scene_balloon_8"},
        {NORMAL, 262756, CHATTING_LINE_SYSTEM, CHATTING_LINE_SYSTEM, CHATTING_PORTRAIT_LINE_SYSTEM,
         CHATTING_PORTRAIT_LINE_SYSTEM, nullptr, nullptr},
        {NORMAL, 262756, CHATTING_LINE_SYSTEM, CHATTING_LINE_SYSTEM, CHATTING_PORTRAIT_LINE_SYSTEM,
         CHATTING_PORTRAIT_LINE_SYSTEM, nullptr, nullptr},
        {PARTY, PartyName, CHATTING_LINE_PARTY_ME, CHATTING_LINE_PARTY_ALL, CHATTING_PORTRAIT_LINE_PARTY_ME,
         CHATTING_PORTRAIT_LINE_PARTY_ALL, "scene_balloon_5", "scene_balloon_6"},
        {MEGAPHONE, MegaphoneName, CHATTING_LANDSCAPE_MEGAPHONE, CHATTING_LANDSCAPE_MEGAPHONE,
         CHATTING_PORTRAIT_MEGAPHONE, CHATTING_PORTRAIT_MEGAPHONE, nullptr, nullptr},
    };
    // clang-format on
    const auto index = static_cast<size_t>(type);
    return types[index < std::size(types) ? index : 0];
}

ChatType::Style ChatType::StyleOf(const ChatData& line, E_CHAT_INIT_TYPE form) {
    const bool upright = form == E_CHAT_INIT_TYPE::PORTRAIT_POPUP, own = line.m_bClientPlayer();
    if (line.isLuxuryMegaphone)
        return upright ? CHATTING_PORTRAIT_LUXURY_MEGAPHONE : CHATTING_LANDSCAPE_LUXURY_MEGAPHONE;
    const ChatType& type = Of(line.m_Data.m_eChatType);
    return upright ? own ? type.portraitOwn : type.portraitOthers : own ? type.own : type.others;
}

std::string ChatType::PrefixOf(const ChatData& line) {
    const E_CHAT_TYPE type = line.m_Data.m_eChatType;
    if (line.isLuxuryMegaphone) return "[[]" + cText::GetText(LuxuryMegaphoneName) + "[]]";
    if (type == E_CHAT_TYPE::LOCAL && line.isOfDungeon) return cText::GetText(DungeonPrefix);
    const std::string prefix = cText::GetText(Of(type).prefix);
    const bool isBare = type == E_CHAT_TYPE::PARTY || type == E_CHAT_TYPE::MEGAPHONE;
    return isBare ? "[[]" + prefix + "[]]" : prefix;
}

E_CHAT_TYPE TapTypeToChatType(E_CHAT_TAP_TYPE tab) {
    using enum E_CHAT_TYPE;
    static constexpr E_CHAT_TYPE types[] = {CHANNEL, PARTY, GUILD, WHISPER, LOCAL, MEGAPHONE};
    const auto index = static_cast<size_t>(tab);
    return index < std::size(types) ? types[index] : CHANNEL;
}

std::string CaptionOf(E_CHAT_TAP_TYPE tab, int channel) {
    switch (tab) {
    case E_CHAT_TAP_TYPE::PARTY: return cText::GetText(PartyTab);
    case E_CHAT_TAP_TYPE::GUILD: return cText::GetText(ThingTexts::Guild);
    case E_CHAT_TAP_TYPE::WHISPER: return cText::GetText(ThingTexts::Whisper);
    case E_CHAT_TAP_TYPE::LOCAL: return cText::GetText(IsDungeonChat() ? DungeonTab : LocalTab);
    case E_CHAT_TAP_TYPE::MEGAPHONE: return cText::GetText(MegaphoneName);
    default: return cText::GetText(ChannelTab) + Format("{0:D3}", channel);
    }
}
