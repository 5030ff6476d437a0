#include "features/travel/WorldMapUI.h"

#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/travel/WorldMapDetailUI.h"
#include "game/party/PartyManager.h"
#include "game/travel/map/MarkHolder.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/StyleButton_Title.h"
#include "ground/ui/widgets/text/styles/ButtonStyle.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/requests/Game_Popup_Party_Detail.h"

#include <set>

COMPONENT(WorldMapUI);

static constexpr float D_HALF_MARK_WIDTH = 23, D_RADIOBTN_SPACE = 4.4f;
static constexpr int FieldGroup = 2;

static const std::vector<WorldMapChapter>& Chapters() { return MapDataManager::Instance()->worldMapChapterList; }

static int CurrentMap() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return map ? map->MapIndex : 0;
}

void WorldMapUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("m_spriteBackGround_Window", m_spriteBackGround_Window);
    f("m_spriteBackGround_Map", m_spriteBackGround_Map);
    f("m_ButtonList", m_ButtonList);
    f("m_btnTemplate", m_btnTemplate);
    f("m_markPlayer", m_markPlayer);
    f("m_markPartyMemberList", m_markPartyMemberList);
    f("m_btnRadioBtnTemplate", m_btnRadioBtnTemplate);
    f("m_trRadioButtonContainer", m_trRadioButtonContainer);
    f("m_SelectPanel", m_SelectPanel);
    f("m_spriteSelectPanelBackGround", m_spriteSelectPanelBackGround);
    f("m_btnPartyInfo", m_btnPartyInfo);
    f("detailTemplate", detailTemplate);
    f("chapterControls", chapterControls);
    f.Action("PrevChapter", &WorldMapUI::PrevChapter);
    f.Action("NextChapter", &WorldMapUI::NextChapter);
    f.Action("OnClickMapInfo", &WorldMapUI::OnClickMapInfo);
    f.Action("OnClickPartyInfo", &WorldMapUI::OnClickPartyInfo);
}

void WorldMapUI::OnWake() {
    const auto party = PartyManager::Instance();
    const auto repaint = [this](auto&&...) {
        PaintMarks();
        UpdatePartyButton();
    };
    party->g_OnClientPartyMemberMapIndexUpdated.Add(this, repaint);
    party->g_OnClientJoinPartyMember.Add(this, repaint);
    party->g_OnClientLeavePartyMember.Add(this, repaint);
    Follow(this, [this] { return m_spriteBackGround_Window->Dimensions(); }, [this] { ShowChapter(m_nCurrChapter); });
}

void WorldMapUI::SetScreen(const OpenRequest&) {
    PartyManager::Instance()->Request_UpdatePartyMapInfo(PartyManager::Instance()->g_ClientParty);
    m_nSelectedWorldMapGroupNumber = 0;
    const int count = std::ssize(Chapters());
    for (int i = std::ssize(m_RadioBtnList); i < count; i++) {
        const auto dot = m_RadioBtnList.emplace_back(Instantiate(m_btnRadioBtnTemplate, m_trRadioButtonContainer));
        dot->Object().SetLocalPosition({(i - (count - 1) / 2.f) * D_RADIOBTN_SPACE, 0, 0});
        dot->SetActive(true);
    }
    for (const auto& each : chapterControls) each->SetActive(count > 1);
    const WorldMapChapter* here = MapDataManager::Instance()->GetWorldMapChapterByMapIndex(CurrentMap());
    ShowChapter(here ? here - Chapters().data() : 0);
}

Vector2 WorldMapUI::GetButtonPosition(const WorldMapGroup& group) const {
    const float x = group.m_GroupLeader->m_nPosX, y = group.m_GroupLeader->m_nPosY;
    const Vector2 frame = m_spriteBackGround_Window->Dimensions(), half = frame / 2;
    const bool isTurned = frame.y > frame.x; // in portrait, the map is turned left by 90 degrees: east is up
    return (isTurned ? Vector2{y - half.x, x - half.y} : Vector2{x - half.x, half.y - y}) / PixelsPerUnit;
}

void WorldMapUI::ShowChapter(int index) {
    const int count = std::ssize(Chapters());
    if (count == 0) return;
    m_nCurrChapter = (index + count) % count;
    while (m_ButtonList->ChildCount() > 0) DestroyNow(m_ButtonList->Child(0));
    for (const WorldMapGroup* group : Chapters()[m_nCurrChapter].m_WorldMapGroupList) {
        const WorldMapData& leader = *group->m_GroupLeader;
        const Vector2 at = GetButtonPosition(*group);
        const auto button = Instantiate(m_btnTemplate, m_ButtonList);
        button->Init(leader.m_nGroupType == FieldGroup ? ButtonStyle::WorldMap_Field : ButtonStyle::WorldMap_Town,
                     leader.m_nGroup, m_ButtonList, {at.x, at.y, 0}, leader.m_strName,
                     [this](int number, Ref<SceneObject> pressed) { OnClickTitleBtn(number, pressed); });
        const std::string sign = Format("place_{0}", leader.m_nMapIndex);
        if (SpriteCollection::Common()->Find(sign)) button->m_spriteBackground->SetSprite(sign);
    }
    m_spriteBackGround_Map->SetSprite(Format("WorldMap_BackGround_Chapter_{0}", m_nCurrChapter + 1));
    m_SelectPanel->SetActive(false);
    PaintMarks();
    using enum E_COMMON_BUTTON_STYLE;
    for (int i = 0; i < std::ssize(m_RadioBtnList); i++)
        m_RadioBtnList[i]->SetStyle(i == m_nCurrChapter ? COMMON_RADIO_ON : COMMON_RADIO_OFF);
}

const WorldMapGroup* WorldMapUI::ShownGroupOf(int mapIndex) const {
    if (Chapters().empty()) return nullptr;
    for (const WorldMapGroup* group : Chapters()[m_nCurrChapter].m_WorldMapGroupList)
        if (group->Member(mapIndex)) return group;
    return nullptr;
}

void WorldMapUI::PaintMarks() {
    m_markPlayer->Clear();
    m_markPartyMemberList->Clear();

    const WorldMapGroup* own = ShownGroupOf(CurrentMap());
    std::set<const WorldMapGroup*> withMembers;
    if (const auto party = PartyManager::Instance()->g_ClientParty)
        for (const auto& member : party->m_PartyMemberList)
            if (const auto* group = ShownGroupOf(member->m_nLastMapIndex); group && !member->m_bIsClientCharacter())
                withMembers.insert(group);
    // If party members are in the same place, their mark and the player's are drawn side by side.
    const Vector2 aside{withMembers.contains(own) ? D_HALF_MARK_WIDTH / 2 / PixelsPerUnit : 0, 0};
    if (own) m_markPlayer->Add(GetButtonPosition(*own) - aside);
    for (const WorldMapGroup* group : withMembers)
        m_markPartyMemberList->Add(GetButtonPosition(*group) + (group == own ? aside : Vector2{}));
}

std::vector<int> WorldMapUI::SelectedMaps() const {
    std::vector<int> maps;
    if (const auto* group = MapDataManager::Instance()->GetWorldMapGroupByNumber(m_nSelectedWorldMapGroupNumber))
        for (const WorldMapData& member : group->m_GroupMemberList) maps.push_back(member.m_nMapIndex);
    return maps;
}

void WorldMapUI::OnClickTitleBtn(int nIndex, Ref<SceneObject> button) {
    m_nSelectedWorldMapGroupNumber = nIndex;
    m_SelectPanel->SetActive(true);
    const Vector3 at = button->Position();
    const Vector2 half =
        m_spriteSelectPanelBackGround->Dimensions() / 2 / PixelsPerUnit * m_SelectPanel->WorldScale().x;
    const float right = uiManager->uiCamera->ScreenExtents().Right();
    m_SelectPanel->SetPosition({std::min(at.x + half.x, right - half.x), at.y + (at.y > 0 ? -half.y : half.y),
                                m_SelectPanel->Position().z});
    UpdatePartyButton();
    PartyManager::Instance()->LookForMembers(); // they may have moved on since the map was opened
}

void WorldMapUI::UpdatePartyButton() {
    m_btnPartyInfo->SetBlock(
        PartyManager::FilteringPartyMemberListByMapIndex(PartyManager::Instance()->g_ClientParty, SelectedMaps())
            .empty());
}

void WorldMapUI::OnClickMapInfo() {
    const WorldMapGroup* group = MapDataManager::Instance()->GetWorldMapGroupByNumber(m_nSelectedWorldMapGroupNumber);
    const WorldMapData* here = group ? group->Member(CurrentMap()) : nullptr;
    if (!detail) {
        detail = CreateChildUIObject(detailTemplate, false)->Get<WorldMapDetailUI>();
        BackKeyCloses::AddTo(detail->Object(), [this] { detail->HideUI(); });
    }
    detail->ShowUI();
    const int playerMark = here ? here->m_nGroupIndex : -1;
    detail->Init(std::make_shared<Window_WorldMap_Detail>(m_nSelectedWorldMapGroupNumber, playerMark), true);
    m_SelectPanel->SetActive(false);
}

void WorldMapUI::OnClickPartyInfo() {
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Party_Detail>(
        PartyManager::Instance()->g_ClientParty, E_PARTY_DETAIL_POPUP_TYPE::PARTY_WORLDMAP, SelectedMaps()));
    m_SelectPanel->SetActive(false);
}
