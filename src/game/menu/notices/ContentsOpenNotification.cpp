#include "game/menu/notices/ContentsOpenNotification.h"

#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/menu/MenuActions.h"
#include "game/party/PartyManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"
#include "user/requests/Game_Popup_Party_Detail.h"

COMPONENT(ContentsOpenNotification);

static constexpr int OpenedText = 264006;

static void MoveToNPC(const ContentsInfo::NPCInfo& npc) {
    const auto own = OwnCharacter();
    if (!own || npc.id == 0 || npc.mapId == 0) return;
    own->playerAI->StartAutoMove(std::make_shared<MapNodeEventLeap>(npc.mapId, eMAPEVENTType::NPC, npc.id),
                                 AUTO_TYPE::MOVING);
}

static void GoToParty() {
    const auto parties = PartyManager::Instance();
    if (!parties->g_bClientIsOnParty()) return parties->Request_CreateParty();
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Party_Detail>(
        parties->g_ClientParty, E_PARTY_DETAIL_POPUP_TYPE::PARTY_DETAIL, std::vector<int>()));
}

static void Execute(const ContentsInfo::Data& data) {
    using enum ContentsInfo::ContentsType;
    using enum ContentsInfo::ExecuteType;
    if (data.content == Party) GoToParty();
    else if (data.content == Guild) MenuActions::OpenOwnGuild();
    else if (data.content == Elysion) MenuActions::OpenNightmareQuest();
    else if (data.content == Wedding && !CurrentUserMarryInfo::CheckMarryable(OwnData()))
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_CHARACTER_INFO);
    else if (data.content == Wedding || data.executeType == NPC) MoveToNPC(data.npcInfo);
    else if (data.executeType == UI && data.uiKey != 0)
        OrvaneUIManager::OpenUIControl(UIControlType::GetUIControlTypeByKey(data.uiKey));
}

void ContentsOpenNotification::Init() {
    CharacterManager::Instance()->OnUpdateCurrUCD.Add(this, &ContentsOpenNotification::FollowCharacter);
    TutorialManager::Instance()->OnContentsOpen.Add(this, &ContentsOpenNotification::Reserve);
}

void ContentsOpenNotification::FollowCharacter() {
    const int now = OwnData().CID;
    // if the same hero joins again, keep the notices that the player hasn't read
    if (std::exchange(cid, now) != now) Clear();
}

void ContentsOpenNotification::Reserve(const std::vector<ContentsInfo::Data>& contents) {
    queue.insert(queue.end(), contents.begin(), contents.end());
    Render();
}

void ContentsOpenNotification::Clear() {
    queue.clear();
    Render();
}

void ContentsOpenNotification::Next() {
    if (!queue.empty()) queue.pop_front();
    Render();
}

void ContentsOpenNotification::OnClickExec() {
    if (queue.empty()) return;
    const ContentsInfo::Data shown = queue.front();
    Next();
    Execute(shown);
}

void ContentsOpenNotification::Render() {
    if (root) root->SetActive(!queue.empty());
    if (queue.empty()) return;
    descText->SetText(
        FilledText(OpenedText, {{ReplacingValueType::LEVEL, queue.front().activationLevel},
                                {ReplacingValueType::TYPE_NAME, cText::GetText(queue.front().contentsNameID)}}));
}

void ContentsOpenNotification::NameFields(Fields& f) {
    f("root", root);
    f("descText", descText);
    f.Action("OnClickClose", &ContentsOpenNotification::Next);
    f.Action("OnClickExec", &ContentsOpenNotification::OnClickExec);
}
