/*
 * Turns the trigger id of a guide goal into an open window. IsGuideTriggerOpen tells whether the
 * current hero may use the feature, and OpenGuideTrigger opens the window without asking that, so
 * the caller has to check first. The ids are looked up in a table of special cases and then among
 * the keys of the window types. The opened control is returned so that the caller can wait for its
 * closing.
 */
#include "features/events/guide/GuideTriggers.h"

#include "features/items/bag/ItemUI.h"
#include "features/pet/window/PetUI.h"
#include "features/social/friends/FriendMainWindow.h"
#include "game/events/GuideTrigger.h"
#include "game/friends/FriendManager.h"
#include "game/menu/BFMenuUI.h"
#include "game/quest/QuestRequests.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/ContentsAlarm.h"
#include "user/requests/Window_Character_Info.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"

using Control = Ref<OrvaneUIControl>;
using M = MenuItemType;

// For requests whose own result is not used: the window they have just opened is taken to be the
// topmost one.
static Control Top() { return OrvaneUIManager::GetTopUIControlByUIView(); }

static Control ExpDungeon(int tab) {
    const auto request = std::make_shared<CreateData>(UIControlType::WINDOW_EXP_DUNGEON);
    request->Put("SHOWING_TAB", tab);
    return OrvaneUIManager::OpenUIControl(request);
}
static Control Pets(E_PET_UI_STATE page) {
    Window_Pet_Inventory::Open(static_cast<int>(page));
    const auto pets = Top();
    // If the topmost window is not the pet window, it is returned as it is, without a change of
    // tab.
    if (const auto window = As<PetUI>(pets)) window->MoveToTab(page);
    return pets;
}
static Control Bag(E_ITEM_UI_STATE page) { return Window_Item_Inventory::Open(false, static_cast<int>(page)); }
/// If there are friend requests, shows the requests instead of the search.
static Control FindFriends() {
    // Either sign is enough, the alarm or a list that is not empty. Both are read before the
    // window opens, so that nothing it does on opening can change the choice.
    const bool isAsked = ContentsAlarm::GetContensAlarm(AlarmContentsType::FRIEND_REQUEST) ||
                         !FriendManager::Instance()->m_AcceptFriendList.MainList->empty();
    const auto friends = As<FriendMainWindow>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FRIEND));
    // The cast gives null if the window did not open or is of another type, and then null is
    // returned.
    if (friends) friends->SetTab(isAsked ? E_FRIEND_TAP_TYPE::ACCEPT_FRIEND : E_FRIEND_TAP_TYPE::FIND_FRIEND);
    return friends;
}

// The account's highest hero unlocks the goals, but any hero can try them, so check the current hero here.
bool IsGuideTriggerOpen(int id) {
    using enum eGuideTutorial;
    // Only these ids depend on a feature being unlocked. 100000 and 100001 are two tabs of the
    // same dungeon window and share a gate.
    constexpr std::pair<int, eGuideTutorial> gates[] = {
        {GuideTrigger::Guild, Guild}, {221, Achieve}, {100000, Dungeon}, {100001, Dungeon}, {100017, Friend}};
    const auto gate = std::ranges::find(gates, id, &std::pair<int, eGuideTutorial>::first);
    // An id without a gate, such as 502, counts as open at once.
    return gate == std::end(gates) || TutorialManager::Instance()->GetOpenContents(gate->second, true);
}

Control OpenGuideTrigger(int id) {
    // The table is built once, at the first call. Its entries are functions, so building it opens
    // nothing, and only the matching one runs.
    static const std::pair<int, std::function<Control()>> triggers[] = {
        {9, [] { return BFMenuUI::OpenUI(M::GachaShop); }}, // opens the gacha window of this edition
        {GuideTrigger::Guild, [] { return BFMenuUI::OpenUI(M::Guild); }},
        {GuideTrigger::GuildShop, [] { return BFMenuUI::OpenUI(M::GuildShop); }},
        {502, [] { return BFMenuUI::OpenUI(M::CostumeBook); }},
        {577, [] { return BFMenuUI::OpenUI(M::NightmareExchange); }},
        {100000, [] { return ExpDungeon(0); }},
        {100001, [] { return ExpDungeon(1); }},
        {100002,
         [] {
             Window_Character_Info::Open(2, false);
             return Top();
         }},
        {100010, [] { return Pets(E_PET_UI_STATE::LevelUp); }},
        {100011, [] { return Pets(E_PET_UI_STATE::Upgrade); }},
        {100012, [] { return Pets(E_PET_UI_STATE::Evolution); }},
        {100013, [] { return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(1)); }},
        {100014, [] { return Bag(E_ITEM_UI_STATE::Enchant); }},
        {100015, [] { return Bag(E_ITEM_UI_STATE::Upgrade); }},
        {100016, [] { return Bag(E_ITEM_UI_STATE::Grind); }},
        {100017, FindFriends},
        {100018, [] { return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(0)); }},
    };
    // The table comes before the window types, so an id found in both takes the entry here. An
    // entry is needed where a window must open at a certain tab or through another request.
    for (const auto& [trigger, open] : triggers)
        if (trigger == id) return open();
    const auto types = UIControlType::GetAll();
    const auto type = std::ranges::find(types, id, &UIControlType::Key);
    // An id that is in neither place gives null, which GuideAchieveUI treats as no window opened.
    return type == types.end() ? nullptr : OrvaneUIManager::OpenUIControl(&*type);
}
