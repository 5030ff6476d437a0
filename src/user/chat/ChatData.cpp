#include "user/chat/ChatData.h"

#include "engine/DateTime.h"
#include "engine/Format.h"
#include "engine/Text.h"
#include "engine/net/GSObject.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/ReplacingValueType.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/layout/Markup.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/character/UserCharacterData.h"
#include "user/chat/ChatTypes.h"

using namespace ReplacingValueType;
using Markup::StripSymbols;

static constexpr int JoinText = 262600, PromotionText = 263206, DropText = 263207, DungeonPromotionText = 263707;

namespace {

struct Value {
    std::string_view place;
    std::string value;
};

/// Fills in all values in one pass, so a party can be named "{count}".
std::string Fill(std::string_view text, const std::vector<Value>& values) {
    std::string filled;
    while (!text.empty()) {
        const auto value =
            std::ranges::find_if(values, [&](const Value& each) { return text.starts_with(each.place); });
        if (value == values.end()) {
            filled += text.front();
            text.remove_prefix(1);
        } else {
            filled += value->value;
            text.remove_prefix(value->place.size());
        }
    }
    return filled;
}

/// Fills in a text and makes the first `word` in it the line's link.
void FillAround(ChatData& line, std::string_view text, std::string_view word, const std::string& link,
                const std::vector<Value>& values, std::string (*finish)(std::string_view)) {
    const size_t at = word.empty() ? text.npos : text.find(word);
    std::string& shown = line.m_Data.m_strChat;
    shown = finish(Fill(text.substr(0, at), values));
    if (at == text.npos) return;
    line.linkPart = {shown.size(), link.size()};
    shown += link + finish(Fill(text.substr(at + word.size()), values));
}

void FillPromotion(ChatData& line, int text, const std::vector<Value>& values) {
    const std::string join = Text::Replace(cText::GetText(JoinText), " ", "");
    FillAround(line, cText::GetText(text), join, StripSymbols(join), values, StripSymbols);
}

ChatLine Stamped(E_CHAT_TYPE type) {
    const auto line = std::make_shared<ChatData>();
    line->m_Data.m_eChatType = type;
    line->SetTimeStamp();
    line->isOfDungeon = IsDungeonChat();
    return line;
}

} // namespace

// Lines.

ChatLine ChatData::Said(int cid, const std::string& senderName, const std::string& text, E_CHAT_TYPE type,
                        const std::string& receiverName, int uid) {
    const ChatLine line = Stamped(type);
    line->m_Data = {uid, cid, senderName, receiverName, "", ChatText::Shown(text), type};
    return line;
}

ChatLine ChatData::Received(const GSObject& message, E_CHAT_TYPE type) {
    return Said(message.GetInt("1"), message.GetString("2"), message.GetString("3"), type, "", message.GetInt("4"));
}

ChatLine ChatData::System(const std::string& text) {
    return System(text, CommonUtil::GetHyperLink(StripSymbols(text)));
}

ChatLine ChatData::System(const std::string& text, const std::string& address) {
    const ChatLine line = Stamped(E_CHAT_TYPE::SYSTEM);
    line->m_Data.m_strChat = StripSymbols(text);
    line->SetLink(address);
    return line;
}

void ChatData::SetLink(const std::string& address) {
    const size_t at = address.empty() ? std::string::npos : m_Data.m_strChat.rfind(address);
    linkPart = at == std::string::npos ? Part{} : Part{at, address.size()};
}

void ChatData::FindAddress() { SetLink(CommonUtil::GetHyperLink(m_Data.m_strChat)); }

ChatLine ChatData::Restored(const ChatSaveData& saved) {
    const auto line = std::make_shared<ChatData>();
    line->m_Data = saved;
    line->m_bLoadedChat = true;
    return line;
}

ChatLine ChatData::PartyPromotion(int cid, int uid, int partyId, const std::string& partyName,
                                  const std::string& accountKey, const std::string& senderName, int memberCount) {
    const ChatLine line = Stamped(E_CHAT_TYPE::CHANNEL);
    line->m_eStyleType = E_CHAT_STYLE_TYPE::PROMOTE;
    line->m_Data.m_nCid = cid;
    line->m_Data.m_nUid = uid;
    line->m_Data.senderName = senderName;
    line->m_nPartyId = partyId;
    line->m_strPartyName = partyName;
    line->m_strAccountKey = accountKey;
    line->m_nPartyMemberCount = memberCount;
    FillPromotion(*line, PromotionText,
                  {{USER_NAME, ChatText::Name(line->m_strSenderName())},
                   {PARTY_NAME, ChatText::Name(partyName)},
                   {COUNT, std::to_string(memberCount)},
                   {MAX_COUNT, std::to_string(Constants::D_PARTY_MEMBER_MAX)}});
    return line;
}

ChatLine ChatData::DungeonPromotion(const DungeonPromoteData& promotion) {
    const ChatLine line = Stamped(E_CHAT_TYPE::CHANNEL);
    line->m_eStyleType = E_CHAT_STYLE_TYPE::DUNGEON_PROMOTE;
    line->m_Data.m_nCid = promotion.cid;
    line->m_Data.m_nUid = promotion.uid;
    line->m_Data.senderName = promotion.inviterName;
    line->dungeonPromoteData = promotion;
    FillPromotion(*line, DungeonPromotionText,
                  {{USER_NAME, ChatText::Name(promotion.inviterName)},
                   {DUNGEON_NAME, promotion.dungeonData->GetDungeonName()},
                   {COUNT, std::to_string(promotion.currentCount)},
                   {MAX_COUNT, std::to_string(promotion.dungeonData->max_user_count)}});
    return line;
}

ChatLine ChatData::Dropped(const GSObject& message) {
    const ChatLine line = Stamped(E_CHAT_TYPE::DROP);
    line->m_Data.m_nCid = message.GetInt("1");
    line->m_Data.m_nUid = message.GetInt("5");
    line->m_Data.senderName = message.GetString("2");
    std::string color;
    const int kind = message.GetByte("3"), id = message.GetInt("4");
    if (kind == 1 || kind == 2) {
        line->m_Data_Item = ItemDataManager::Instance()->GetItemData(id);
        if (!line->m_Data_Item) return nullptr;
        line->isSoul = line->m_Data_Item->m_bIsSoul;
        color = CustomUtils::GetNotiItemNameColor(*line->m_Data_Item);
    } else if (kind == 3 || kind == 4) {
        line->m_Data_Pet = PetDataManager::Instance()->GetPetDataByID(id);
        if (!line->m_Data_Pet) return nullptr;
        color = CustomUtils::GetNotiPetNameColor(*line->m_Data_Pet);
    } else return nullptr;

    std::vector<Value> values{{USER_NAME, ChatText::ShownName(line->m_strSenderName())}, {COLOR, color}};
    if (message.ContainsKey("6")) {
        const DungeonData* dungeon = DungeonDataManager::Instance()->GetDungeonInfoDataByID(message.GetInt("6"));
        if (!dungeon) return nullptr;
        values.push_back({DUNGEON_NAME, Format("{0}({1})", dungeon->GetDungeonName(), dungeon->GetDungeonGradeText())});
    }
    FillAround(*line, cText::GetText(message.ContainsKey("6") ? ValueTexts::DungeonDrop : DropText), ITEM_NAME,
               line->m_strDropName(), values, [](std::string_view filled) { return std::string(filled); });
    return line;
}

std::string ChatData::m_strDropName() const {
    return m_Data_Item ? m_Data_Item->m_strName : m_Data_Pet ? m_Data_Pet->m_strName : "";
}

bool ChatData::m_bClientPlayer() const { return IsOwnCharacter(m_Data.m_nCid); }

std::string ChatData::m_strSenderName() const { return PlayerNames::Full(m_Data.senderName, m_Data.m_nCid); }

void ChatData::SetTimeStamp() {
    const DateTime now = DateTime::Now();
    m_strTimeStamp = Format(" ({0}:{1:D2})", now.Hour(), now.Minute());
}
