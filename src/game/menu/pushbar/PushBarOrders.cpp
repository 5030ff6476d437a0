// The text of each kind of notice, and the window that it opens.
#include "game/menu/pushbar/PushBarOrders.h"

#include "game/events/AchieveDataManager.h"
#include "game/menu/BFMenuUI.h"
#include "game/menu/MenuActions.h"
#include "game/party/PartyManager.h"
#include "game/quest/QuestRequests.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/character/Lessons.h"
#include "user/records/DCharAchieve.h"
#include "user/requests/Window_Character_Info.h"
#include "user/requests/Window_Item_Inventory.h"

namespace {

using enum E_PUSHBAR_ORDER_TYPE;
using TextLocalizerExtensions::GetReplacer;

constexpr int SlotsLeftText = 263012, SomeQuestText = 260335, SomeTitleText = 261000;

std::string White(const std::string& text) { return GameObjectUtils::ColorForm(text, HexColor::White); }
template <int id>
std::string PlainText(int) {
    return cText::GetText(id);
}
template <int id> std::string Says(int) { return White(cText::GetText(id)); }
std::string Nothing(int) { return ""; }
/// Extracts the achievement's name. The text after the quote says how to get it.
std::string AchievementName(int id) {
    const std::string text = cText::GetText(id);
    return White(text.substr(0, text.find('"')));
}

std::string RoomLeft(int slots) {
    return GameObjectUtils::ColorForm(
        FilledText(slots <= 0 ? RefusalTexts::NoRoomLeft : SlotsLeftText, {{ReplacingValueType::COUNT, slots}}),
        HexColor::Red);
}
std::string QuestName(int id) {
    const QuestData* quest = QuestDataManager::Instance()->GetQuestData_ByQuestID(id);
    return White(quest ? cText::GetText(quest->name_id) : std::to_string(id) + cText::GetText(SomeQuestText));
}
std::string TitleName(int id) {
    const TitleData* title = TitleDataManager::Instance()->GetTitleDataByID(id);
    return White(cText::GetText(title ? title->title_name_id : SomeTitleText));
}

bool Always(int) { return true; }
/// Whether the reward of this achievement can still be claimed.
bool IsAchievementOpen(int nameId) {
    return std::ranges::any_of(AchieveDataManager::Instance()->UserAchievementList(), [nameId](const auto& each) {
        return each->data->name_id == nameId && each->canRecieve();
    });
}

template <MenuItemType entry> void Menu() { BFMenuUI::OpenUI(entry); }
void Quests() { OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(0)); }
void Guild() { OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILD_PARTICIPANT); }
void GoToHouse() {
    if (TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Housing, true)) MenuActions::EnterOwnHouse();
}

struct Kind {
    E_PUSHBAR_ORDER_TYPE type;
    int title = 0;
    std::string (*describe)(int index) = Nothing;
    const char* icon = "";
    void (*open)() = nullptr;
    float life = 2;
    float freshFor = NewsWorth::Forever;
    bool (*isTrue)(int index) = Always;
};

// clang-format off
constexpr Kind kinds[] = {
    {NONE},
    {ITEM,               260329, RoomLeft,      "scene_icon_10",  [] { Window_Item_Inventory::Open(true, 0); }},
    {PET,                260330, RoomLeft,      "scene_icon_9",   Menu<MenuItemType::PetInven>},
    {ACHIEVEMENT,        260331, AchievementName, "scene_icon_11", Menu<MenuItemType::Achievement>, 2,
                         NewsWorth::Forever, IsAchievementOpen},
    // after 15 s, the next quest has started
    {QUEST,              260332, QuestName,     "scene_icon_14",  Quests, 2, 15},
    {JOBLVUP,            260997, Says<260998>,  "scene_icon_15",  Menu<MenuItemType::CharStat>, 5},
    {CALLNAME,           260999, TitleName,     "scene_icon_11",  [] { Window_Character_Info::Open(2, false); }},
    // after 60 s, the server drops the invitation
    {PARTY,              262835, Nothing,       "",               nullptr, 10, 60},
    {BLUETHOOTH,         0,      PlainText<261872>, "",               nullptr, 5},
    {GUILD_JOIN_REQUEST, 262016, Says<262017>,  "scene_icon_183", Guild},
    {GUILD_QUEST_CLEAR,  262014, Says<262015>,  "scene_icon_183", Guild},
    {HOUSING_UPDATE,     262412, Says<262413>,  "scene_icon_198", GoToHouse},
    {EXCHANGE,           263340, PlainText<263230>, "scene_icon_206", Menu<MenuItemType::Mail>},
    {GUILD_HARVEST,      263523, Says<263524>,  "scene_icon_183", Guild},
    {GROUP_PURCHASE_CALCULATION, 263754, Says<263755>, "scene_icon_221", Menu<MenuItemType::Mail>},
};
// clang-format on

const Kind& KindOf(E_PUSHBAR_ORDER_TYPE type) {
    const auto found = std::ranges::find(kinds, type, &Kind::type);
    return found == std::end(kinds) ? kinds[0] : *found;
}

} // namespace

PushBarUINotiSlotData::PushBarUINotiSlotData(const OrderType_PushBar& order)
    : OrderType(order.m_eOrderType), Index(order.m_OrderData.m_nIndex) {
    const Kind& kind = KindOf(OrderType);
    if (kind.title) Title = cText::GetText(kind.title);
    Description = kind.describe(Index);
    Icon = kind.icon;
    Life = kind.life;
    // Notices that a tutorial holds back expire sooner, or they would cover the hero's first free fight. Invitations
    // last until the server drops them.
    const bool isNews = OrderType != PARTY && Lessons::isPlayingMainTutorial();
    const float freshFor = isNews ? std::min(kind.freshFor, 20.f) : kind.freshFor;
    worth = {freshFor, [&kind, index = Index] { return kind.isTrue(index); }};
    if (OrderType != PARTY) return;
    UseBasicView = false;
    InviteInfo = order.m_OrderData.m_PartyInviteMemberData;
    Title = GetReplacer(Title).AddValue(ReplacingValueType::USER_NAME, InviteInfo ? InviteInfo->DecoratedName() : "")
                .Replace();
}

void PushBarUINotiSlotData::Lapse() {
    constexpr int invitedText = 919550, overText = 919551;
    const std::string inviter = InviteInfo ? InviteInfo->DecoratedName() : "";
    OrderType = NONE;
    UseBasicView = true;
    Title = FilledText(invitedText, {{ReplacingValueType::USER_NAME, inviter}});
    Description = White(cText::GetText(overText));
    Icon = "party_flag";
    Life = 5;
    worth = {};
    InviteInfo = nullptr;
}

void PushBarUINotiSlotData::Open() const {
    if (const auto open = KindOf(OrderType).open) open();
}
