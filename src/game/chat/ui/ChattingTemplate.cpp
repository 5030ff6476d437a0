/*
 * Turns one chat message into marked-up text and acts on taps in it. Init keeps the message and
 * joins prefix, sender, body and time; Wire connects each button in that text to the sender or the
 * link handler. The link handler looks at the kept message to choose between a web address, an
 * item, a pet and a party. Reset drops the message, after which the tap handlers do nothing.
 */
#include "game/chat/ui/ChattingTemplate.h"

#include "engine/Pixels.h"
#include "engine/device/Device.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/chat/ChatCommands.h"
#include "game/chat/ChattingPopupUI.h"
#include "game/party/PartyManager.h"
#include "game/party/PartyMsgBar.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/requests/PetInfoPopup.h"
#include "user/requests/Window_ItemBook_Detail.h"

COMPONENT(ChattingTemplate);

static constexpr int NotHereText = 260199, LevelText = 260857, AskedAlreadyText = 262607, WeddingText = 263868;
static constexpr int ItemLevel = 8, PetLevel = 6;
static constexpr Color LuxuryBack{1, 1, 0.47f, 0.25f}, BasicBack{1, 0.47f, 1, 0.25f};

// [t] makes a touch area without a sprite, [p] a button with one. Wire relies on this difference
// to tell names from links.
static std::string Touchable(const std::string& text) { return "[t]" + text + "[/t]"; }
static std::string Button(const std::string& text) { return "[p]" + text + "[/p]"; }

std::string SenderPart(const ChatData& line, bool isMarked) {
    if (line.IsNotice()) return "";
    const bool own = line.m_bClientPlayer(), whisper = line.m_Data.m_eChatType == E_CHAT_TYPE::WHISPER;
    // The player's own whisper names the receiver instead, as in "To.Isa:", and that name is never
    // a button.
    if (own && whisper) return "To." + ChatText::ShownName(line.m_Data.m_strReceiverName) + ":";
    std::string name = ChatText::ShownName(line.m_strSenderName());
    // An empty name stays unmarked, so no button without text is made.
    if (isMarked && !own && !name.empty()) name = Touchable(name);
    if (whisper) return "From." + name + ":";
    return GameObjectUtils::ColorForm(name + ":", own ? HexColor::Orange : HexColor::Yellow);
}

static std::string Body(const ChatData& line) {
    using enum E_CHAT_TYPE;
    const std::string& text = line.m_Data.m_strChat;
    // A length of 0 means that the message has no link.
    if (line.linkPart.length == 0) return text;
    const std::string link = line.LinkText();
    // Replaces the marked range with the link. In "Look: Sword!" with at 6 and length 5, "Look: "
    // and "!" stay around it. The range must lie within the text, as substr throws when it starts
    // past the end.
    return text.substr(0, line.linkPart.at) +
           (line.m_Data.m_eChatType == SYSTEM ? GameObjectUtils::ColorForm(Touchable(link), HexColor::Detail_Blue)
                                              : Button(link)) +
           text.substr(line.linkPart.at + line.linkPart.length);
}

void ChattingTemplate::Init(const ChatLine& line, float width, float fontScale, E_CHAT_INIT_TYPE form,
                            OnClickEvent onClickSender) {
    // Stored before the text is set, because Wire and the tap handlers read it.
    m_ChatData = line;
    m_OnClickEvent = std::move(onClickSender);
    m_TextChat->SetStyle(ChatType::StyleOf(*line, form), fontScale);
    // The text area is measured in multiples of the text size: a width of 30 at size 2 gives 15.
    // The style, which takes the font scale, is set before the size is read.
    m_TextChat->SetTextAreaX(width / m_TextChat->g_TextMesh->Size());
    // Every style other than CHAT counts as a promotion and is shown without the time.
    const bool isPromotion = line->m_eStyleType != E_CHAT_STYLE_TYPE::CHAT;
    m_TextChat->SetText(
        ChatType::PrefixOf(*line) + SenderPart(*line, true) + Body(*line) + (isPromotion ? "" : line->m_strTimeStamp),
        true);
    bg->Object().SetActive(form == E_CHAT_INIT_TYPE::POPUP && line->m_Data.m_eChatType == E_CHAT_TYPE::MEGAPHONE);
    // Read after SetText, so that the height fits the new text. One unit is added before the
    // change to pixels.
    bg->SetDimensions({width * PixelsPerUnit, (Height() + 1) * PixelsPerUnit});
    bg->SetColor(line->isLuxuryMegaphone ? LuxuryBack : BasicBack);
}

void ChattingTemplate::Reset() {
    // With no message, both OnClickSender and OnClickLink return early.
    m_ChatData = nullptr;
    m_OnClickEvent = {};
    m_TextChat->SetText("", true);
    bg->Object().SetActive(false);
}

void ChattingTemplate::KeepToOneLine() { m_TextChat->SetTextWrapMode(TextWrapMode::TrimExcess); }

float ChattingTemplate::Height() const { return m_TextChat->g_TextMesh->GetColliderHeight(); }

// Connects a button in a line. There are at most two kinds: names and web addresses are touch areas without a sprite,
// all others have one.
void ChattingTemplate::Wire(CommonButton& button) {
    // A notice has no sender part, so a touch area in it is its web address and belongs to
    // OnClickLink.
    const bool isName =
        button.m_eInitType == E_COMMON_BUTTON_DATA_TYPE::COLLIDER && m_ChatData && !m_ChatData->IsNotice();
    button.Init(this, isName ? &ChattingTemplate::OnClickSender : &ChattingTemplate::OnClickLink);
}

// Handling a tap.

static const GameScene* Scene() { return GameSceneManager::Instance()->CurScene(); }

void ChattingTemplate::OnClickSender() {
    if (m_ChatData && !m_ChatData->m_bClientPlayer() && m_OnClickEvent) m_OnClickEvent(m_ChatData, &Object());
}

void ChattingTemplate::OnClickLink() {
    if (!m_ChatData) return;
    // Comes before the wedding check, so web addresses open in that scene too.
    if (m_ChatData->m_Data.m_eChatType == E_CHAT_TYPE::SYSTEM) return Device::OpenUrl(m_ChatData->LinkText());
    if (Scene() == GameScene::Wedding) return ChatNotice::Popup(WeddingText);
    // The order matters: item data wins over pet data, and both over the style. Whatever is left
    // is handled as a dungeon promotion and must carry dungeon data.
    if (m_ChatData->m_Data_Item) OnClickItem();
    else if (m_ChatData->m_Data_Pet) OnClickPet();
    else if (m_ChatData->m_eStyleType == E_CHAT_STYLE_TYPE::PROMOTE) OnClickPartyPromote();
    else OnClickDungeonPartyPromote();
}

// Shows the refusal itself, so callers just stop. At level 7 an item link, which needs 8, gives a
// notice naming level 8.
static bool HasLevel(int level) {
    if (OwnData().Level() >= level) return true;
    ChatNotice::Popup(FilledText(RefusalTexts::OpensAtLevel, {{ReplacingValueType::LEVEL, level}}));
    return false;
}

void ChattingTemplate::OnClickItem() {
    // The level is tested first, so a player below it gets just that notice and MayOpenWindow
    // isn't called.
    if (HasLevel(ItemLevel) && ChatNotice::MayOpenWindow())
        OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(m_ChatData->m_Data_Item, false));
}

void ChattingTemplate::OnClickPet() {
    if (HasLevel(PetLevel) && ChatNotice::MayOpenWindow()) PetInfoPopup::Open(*m_ChatData->m_Data_Pet);
}

void ChattingTemplate::OnClickPartyPromote() {
    const auto parties = PartyManager::Instance();
    const int party = m_ChatData->m_nPartyId;
    // A refused party gets the notice and no request; its id isn't recorded again.
    if (!parties->CanJoinPartyByChat(party)) return PartyMsgBar::Show(3, AskedAlreadyText);
    parties->Request_AcceptParty(std::make_shared<PartyInviteMember>(*m_ChatData));
    parties->RecordChatReservePartyList(party);
}

void ChattingTemplate::OnClickDungeonPartyPromote() {
    // A copy, so the promotion's own fields stay the same even if this line is reset or reused
    // meanwhile.
    const DungeonPromoteData promotion = m_ChatData->dungeonPromoteData;
    const DungeonData& dungeon = *promotion.dungeonData;
    const UserCharacterData& own = OwnData();
    if (Scene() != GameScene::Field || GameSettingsManager::Instance()->IsTimeLimitField)
        return ChatNotice::Popup(NotHereText);
    // A tap on the player's own promotion is ignored without a notice, but only after the scene
    // check, which does show one.
    if (IsOwnCharacter(promotion.cid)) return;
    if (own.Level() < dungeon.level_limit) return ChatNotice::Popup(LevelText);
    // Dungeons of the IgnoreDungeonTicket kind skip the ticket count. For the others, 0 tickets of
    // that dungeon type stops the join.
    if (dungeon.TimeType() != DungeonTimeType::IgnoreDungeonTicket && own.GetDungeonTicket(dungeon.DungeonType()) == 0)
        return ChatNotice::Popup(RefusalTexts::NoEntryLeft);
    JoinPromotedDungeon(promotion);
}

void ChattingTemplate::NameFields(Fields& f) {
    f("m_TextChat", m_TextChat);
    f("bg", bg);
}
