/*
 * Runs the arena window from opening to closing. SetScreen hides the body until the camera is
 * ready, then ShowBody selects the first tab, builds the skill buttons and starts two chained
 * requests. The second reply brings the global ranking and the player's totals, while the other
 * two rankings are asked for when their tab is first shown. Replies are kept in ranklistDic and
 * totals, from which the panels are filled. Other windows can cover this one, which hides its body
 * and camera until they close.
 */
#include "features/pvp/ui/PVPMainUI.h"

#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "features/pvp/arena/PVPCommands.h"
#include "features/pvp/ui/PVPRankingUI.h"
#include "features/pvp/ui/PVPSeasonUI.h"
#include "game/Window.h"
#include "game/field/GameWorldCamInUI.h"
#include "game/pets/PetManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/requests/Game_Popup_FriendDetail.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"

COMPONENT(PVPSkillItemTemplate);
COMPONENT(PVPMainUI);

static constexpr int HelpText = 261538;

// Pet skills.

void PVPSkillItemTemplate::NameFields(Fields& f) {
    f("skillIcon", skillIcon);
    f("skillIconBack", skillIconBack);
    f("button", button);
    f.Action("OnClickSkill", &PVPSkillItemTemplate::OnClickSkill);
}

void PVPSkillItemTemplate::Init(const SkillData* skill) {
    CommonUtil::SetSkillSprite(skillIcon, skill, skillIconBack);
    skillName = cText::GetText(skill->name_id);
    skillDesc = cText::GetText(skill->description_id);
}

void PVPSkillItemTemplate::OnClickSkill() {
    SimpleDescribedUI::Instance()->Show(Format("{0}\n[f25][F60FF60F]{1}[/c][/f] ", skillName, skillDesc),
                                        Object().Position(), SimpleDescribedUI::ShowingAnchor::LowerCenter, true);
}

// Opening.

PVPMainUI::PVPUserRank PVPMainUI::PVPUserRank::Read(const GSObject& record) {
    const RecordReader read("arena ranking", record);
    PVPUserRank row;
    read("i", row.name)("0", row.uid)("1", row.cid)("r", row.rank)("s", row.score)("g", row.nGender);
    // The job arrives as one byte and has to be converted to the enum, so it is read apart from
    // the plain fields.
    row.job = JobBaseType{read.Get<uint8_t>("2")};
    return row;
}

void PVPMainUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("gameWorldCam", gameWorldCam);
    f("uiBodyGO", uiBodyGO);
    f("pages", pages);
    f("tab", tab);
    f("skillContainer", skillContainer);
    f("skillItemTemplate", skillItemTemplate);
    f("seasonViewPrefab", seasonViewPrefab);
    f("rankingViewPrefab", rankingViewPrefab);
    f.Action("OnClickCloseBtn", &PVPMainUI::OnClickCloseBtn);
    f.Action("OnClickHelpButton", &PVPMainUI::OnClickHelpButton);
    f.Action("OnClickStatButton", &PVPMainUI::OnClickStatButton);
    f.Action("OnClickPetInventoryButton", &PVPMainUI::OnClickPetInventoryButton);
    f.Action("OnClickInventoryButton", &PVPMainUI::OnClickInventoryButton);
}

void PVPMainUI::OnWake() {
    // Handles a tab chosen by the player as well as the selection that ShowBody makes.
    tab->OnChange.Add(this, [this](auto&& group) { ChangeShowingInfo(group->SelectedIndex()); });
    PetManager::Instance()->OnChangeEquipPet.Add(this, &PVPMainUI::SetSkills);
}

void PVPMainUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::PVP, false);
}

void PVPMainUI::SetScreen(const OpenRequest&) {
    // Both branches below end in ShowBody, which turns the body on again.
    uiBodyGO->SetActive(false);
    gameWorldCam->Init();
    if (gameWorldCam->Object().ActiveInScene()) gameWorldCam->StartCameraDramatic(Bound(this, [this] { ShowBody(); }));
    else { // an inactive camera would never call back
        gameWorldCam->ForceCamera();
        ShowBody();
    }
}

void PVPMainUI::ShowBody() {
    uiBodyGO->SetActive(true);
    // If this tab is already selected, there is no change of tab to react to, so its panels are
    // set directly. Otherwise the new selection reaches ChangeShowingInfo through the handler
    // added in OnWake.
    if (tab->SelectedIndex() == PVPInfo) ChangeShowingInfo(PVPInfo);
    else tab->SetSelectedIndex(PVPInfo);
    SetSkills();
    RequestPVPEventInfo();
}

template <class Panel>
static Ref<Panel> Made(Ref<Panel>& panel, const Ref<Panel>& from, const Ref<SceneObject>& pages) {
    // The panel is passed by reference, so the new instance is stored in the window's own field
    // and later calls return the same one.
    if (!panel) panel = Instantiate(from, pages);
    return panel;
}

Ref<PVPSeasonUI> PVPMainUI::SeasonUI() {
    const auto panel = Made(seasonUI, seasonViewPrefab, pages);
    // Set before the panel is returned, so callers get one that already knows its window.
    panel->mainUI = this;
    return panel;
}

Ref<PVPRankingUI> PVPMainUI::RankingUI() { return Made(rankingUI, rankingViewPrefab, pages); }

void PVPMainUI::SetSkills() {
    // Old buttons are removed first, because this runs at each opening and again whenever the
    // equipped pets change. The exchange leaves skillButtons empty for the new ones.
    for (const auto& each : std::exchange(skillButtons, {})) Destroy(Ref(&each->Object()));
    const auto& pets = AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList();
    for (size_t i = 0; i < 3 && i < pets.size(); i++) {
        const auto& pet = pets[i];
        // Empty places and pets with an equip index outside 1 to 3 get no button, so there can be
        // fewer than three.
        if (!pet || pet->m_nEquipIndex < 1 || pet->m_nEquipIndex > 3) continue;
        const PetGameData* kind = pet->m_PetData();
        // A pet's own skill comes first. With skill id 0 the skill of its kind is used, and
        // without a kind there is none. Init needs a skill that isn't null, hence the check that
        // follows.
        const SkillData* skill = pet->m_nSkillId ? pet->m_SkillData() : kind ? kind->m_SkillData : nullptr;
        if (!skill) continue;
        skillButtons.push_back(Instantiate(skillItemTemplate, skillContainer));
        skillButtons.back()->Init(skill);
    }
}

// Data from the server.

static std::vector<PVPMainUI::PVPUserRank> ReadRanking(const GSObject& reply, const char* key) {
    std::vector<PVPMainUI::PVPUserRank> rows;
    for (const Record& each : RecordReader("arena ranking", reply).Objects(key))
        rows.push_back(PVPMainUI::PVPUserRank::Read(*each));
    return rows;
}

void PVPMainUI::RequestPVPEventInfo() {
    server.Ask(
        Protocol::REQUEST_OPEN_INFO_PVP, Keys({}),
        [](const Record& reply) { GameScene_MultiBrawl::PVPSeasonInfo().TakeOpenInfo(*reply); },
        [this](const RequestGuard::Answer& answer) {
            // The second request waits for a successful answer to the first, so the open info is
            // stored before the totals are asked for.
            if (answer) RequestPVPRoomInfo();
        });
}

void PVPMainUI::RequestPVPRoomInfo() {
    server.Ask(
        Protocol::REQUEST_FREE_PVP_TOTAL_INFO, Keys({}),
        [](const Record& reply) { GameScene_MultiBrawl::PVPSeasonInfo().TakeTotalInfo(*reply); },
        [this](const RequestGuard::Answer& answer) {
            if (answer) TakeRoomInfo(*answer.reply);
            // Also runs after a failed answer. The season panel then shows the totals held so far.
            SeasonUI()->SetView();
        });
}

void PVPMainUI::TakeRoomInfo(const GSObject& reply) {
    ranklistDic[static_cast<size_t>(RankType::Global)] = ReadRanking(reply, "l");
    // The global ranking is replaced by each reply, but without the player's own record the totals
    // keep their previous values.
    if (!reply.ContainsKey("3")) return;
    const RecordReader own("arena totals", *reply.GetGSObject("3"));
    own("1", totals.rankPoint)("2", totals.pvpTotalCount)("3", totals.wins)("4", totals.defeats);
    own("5", totals.draws)("6", totals.winsInARow)("7", totals.dailyHonorPoints);
}

/// The ranking of friends, which includes the player, or of the guild. Loaded only once, even if it is empty.
void PVPMainUI::RequestRankingList(RankType type) {
    const bool isFriends = type == RankType::Friend;
    server.Ask(isFriends ? Protocol::PVP_RANK_FRIEND_LIST : Protocol::PVP_RANK_GUILD_LIST, Keys({}), {},
               [this, type, isFriends](const RequestGuard::Answer& answer) {
                   if (!answer && !answer.code) return; // the request got lost, so the tab will send it again
                   // Storing an empty list first marks the ranking as loaded, even if the server
                   // replied with an error code. ShowRanking then finds a value and doesn't ask
                   // again.
                   auto& list = ranklistDic[static_cast<size_t>(type)].emplace();
                   if (answer && answer.reply->ContainsKey("1")) {
                       list = ReadRanking(*answer.reply, "1");
                       const UserCharacterData& own = OwnData();
                       // The friends in the reply don't include the player, so a row is added from
                       // local data. Its uid and rank stay 0: the row can't be inspected, and its
                       // place comes from sorting by score. The score is the one in totals, as it
                       // stands when this reply arrives.
                       if (isFriends)
                           list.push_back({.name = own.Name(),
                                           .cid = own.CID,
                                           .job = own.Job(),
                                           .score = totals.rankPoint,
                                           .nGender = static_cast<uint8_t>(own.Gender)});
                   }
                   // The player may have changed tabs while waiting. The list is drawn only if its
                   // tab is still selected, for example Friend = 1 on tab 1 + 1 = 2. Otherwise it
                   // stays stored until that tab is opened.
                   if (tab->SelectedIndex() == static_cast<int>(type) + GlobalRanking) ShowRanking(type);
               });
}

// Tabs.

void PVPMainUI::ChangeShowingInfo(int index) {
    // An index outside the four tabs, such as -1, changes nothing.
    if (index < PVPInfo || index > GuildRanking) return;
    SeasonUI()->Object().SetActive(index == PVPInfo);
    RankingUI()->Object().SetActive(index != PVPInfo);
    // The ranking tabs start at 1 and RankType at 0, so tab 3 becomes 3 - 1 = 2, the guild.
    if (index != PVPInfo) ShowRanking(RankType{index - GlobalRanking});
}

void PVPMainUI::ShowRanking(RankType type) {
    // Whatever is held is shown at once, and a ranking that isn't loaded gives an empty list.
    // RequestRankingList calls this method again after storing its result. The global ranking is
    // never requested from here, because it comes with the room info.
    RankingUI()->SetViewType(type, RankingOf(type));
    if (type != RankType::Global && !RankingOf(type)) RequestRankingList(type);
}

// Buttons.

void PVPMainUI::OnClickCloseBtn() {
    // The window can also be open outside the arena scene, where there is nothing to quit.
    if (GameSceneManager::Instance()->CurScene() == GameScene::PVP) PVPCommands::PVP_Quit();
    Close();
}

bool PVPMainUI::OnClickBackBtn() {
    if (server.IsOpen()) Close();
    return false;
}

void PVPMainUI::OnClickHelpButton() { OrvaneUIManager::YesPopup(HelpText); }

void PVPMainUI::OnClickStatButton() {
    Game_Popup_FriendDetail::Open(OwnData().UID, OwnData().CID, OwnData().Name(),
                                  Game_Popup_FriendDetail::PopupType::CurrPlayerCharacter);
}

void PVPMainUI::OnClickPetInventoryButton() {
    HideUntilClosed(OrvaneUIManager::OpenUIControl(std::make_shared<Window_Pet_Inventory>(0)));
}

void PVPMainUI::OnClickInventoryButton() { HideUntilClosed(Window_Item_Inventory::Open(false, 0)); }

void PVPMainUI::HideUntilClosed(const Ref<OrvaneUIControl>& window) {
    // Without a window there would be no OnClose to bring the body back, so nothing may be hidden.
    if (!window) return;
    ShowPVPUI(false);
    window->OnClose.Add(this, [this] { ShowPVPUI(true); });
}

void PVPMainUI::ShowPVPUI(bool on) {
    uiBodyGO->SetActive(on);
    gameWorldCam->Object().SetActive(on);
    // On return the camera is forced into place, without repeating the dramatic start used at
    // opening.
    if (on) gameWorldCam->ForceCamera();
}
