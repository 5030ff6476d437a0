#include "game/monster/display/RaidBossUI.h"

#include <algorithm>

#include "game/character/player/PlayerCharacterInit.h"
#include "game/director/BattleDisplay.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/Notices.h"

COMPONENT(RankSlot);
COMPONENT(RaidBossUI);

static constexpr float secondsUntilClose = 15;

void RankSlot::NameFields(Fields& f) {
    f("rank", rank);
    f("rankName", rankName);
    f("rankPoint", rankPoint);
    f("border", border);
}

void RankSlot::Show(int place, const DescendingOrderDamage* row) {
    if (!rank || !rankName || !rankPoint || !border) return;
    rank->SetText(row ? std::to_string(place) : "");
    rankName->SetText(row ? CustomTextMesh::StripSymbols(row->userName) : "");
    rankPoint->SetText(!row ? "" : row->userDmg == -1 ? "?" : Format("{0:n0}", row->userDmg));
    border->SetActive(row && row->isPlayerMine);
}

void RaidBossUI::NameFields(Fields& f) {
    f("slotRoot", slotRoot);
    f("uiRoot", uiRoot);
    f("rankBtn", rankBtn);
    f("backGround", m_backGround);
}

void RaidBossUI::Init() {
    slotList = slotRoot->GetAllInChildren<RankSlot>(true);
    const auto world = GameSettingsManager::Instance();
    world->OnCompletedMapChange.Add(this, &RaidBossUI::StartToShowIfThereIsRaidBoss);
    world->OnStartMapChange.Add(this, &RaidBossUI::OnStartMapChange);
    CharacterManager::Instance()->OnRemoveCharEvent.Add(this, &RaidBossUI::RemoveRankData);
    rankBtn->OnClick.Add(this, &RaidBossUI::OnClickRankBtn);
    Clear();
}

void RaidBossUI::BeforePlacementDestroy() {
    const auto world = GameSettingsManager::Instance();
    world->OnCompletedMapChange.RemoveOwner(this);
    world->OnStartMapChange.RemoveOwner(this);
    CharacterManager::Instance()->OnRemoveCharEvent.RemoveOwner(this);
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    closeUIRoutine = nullptr;
}

void RaidBossUI::OnDisable() {
    if (slotRoot && m_backGround) SetActiveSlot(false);
    StopCloseUIRoutine();
}

// Showing.

void RaidBossUI::OnStartMapChange() {
    ActivateMainUI(false);
    ClearRankingList();
}

void RaidBossUI::StartToShowIfThereIsRaidBoss() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene != GameScene::Field && scene != GameScene::MultiDungeon) return;
    for (const auto& boss : MonsterSpawnManager::Instance()->GetMonsterAIList(MonsterAIType::FIELD_RAID_BOSS))
        RaidStart(boss);
}

void RaidBossUI::RaidStart(Ref<MonsterAI> boss) {
    Clear();
    bossAI = boss;
    if (boss) {
        BattleDisplay::Instance()->bd_OnScreenAlert.delayTime = MonsterAI::bossEntranceTime;
        MonsterSpawnManager::RaidEpicBossEffect(*boss);
    }
    ActivateMainUI(true);
}

void RaidBossUI::ActivateMainUI(bool on) {
    const auto hud = BattleFieldUI::Instance();
    const auto bar = hud ? hud->monsterHealthUI : nullptr;
    if (on) {
        RaidResume();
        if (bar && bossAI) bar->TurnOnHpBarMonster(eHPBarType::RAID_BOSS, bossAI);
        return;
    }
    if (closeUIRoutine) CoroutineManager::Instance()->RemoveCoroutine(this, std::exchange(closeUIRoutine, nullptr));
    RaidStop();
    if (bar) bar->TurnOffHPBar(0);
}

void RaidBossUI::RaidResume() { uiRoot->SetActive(true); }

void RaidBossUI::RaidStop() {
    uiRoot->SetActive(false);
    SetActiveSlot(false);
}

void RaidBossUI::Clear() {
    StopCloseUIRoutine();
    isRaidingFinished = false;
    bossAI = nullptr;
    RaidStop();
    ClearRankingList();
}

void RaidBossUI::SetActiveSlot(bool open) {
    m_backGround->SetActive(open);
    slotRoot->SetActive(open);
    isSlotOpened = open;
}

void RaidBossUI::OnClickRankBtn() {
    constexpr int nobodyText = 917282;
    if (rankDataList.empty()) TellInField(nobodyText);
    else SetActiveSlot(!isSlotOpened);
}

void RaidBossUI::StartCloseUI() {
    StopCloseUIRoutine();
    closeUIRoutine = CoroutineManager::Instance()->AddCoroutine(this, CloseUI());
}

Routine RaidBossUI::CloseUI() {
    co_yield CoroutineManager::Wait(secondsUntilClose);
    StopCloseUIRoutine();
}

void RaidBossUI::StopCloseUIRoutine() {
    if (closeUIRoutine) ActivateMainUI(false);
}

// The ranking.

void RaidBossUI::OnBossHit(int cid, Ref<MonsterAI> monAI, int dmg) {
    if (isRaidingFinished || !bossAI || monAI != bossAI) return;
    AddRankData(cid, dmg, 0);
    RefreshUI();
}

void RaidBossUI::OnBossGiveUp() {
    if (!isRaidingFinished) ClearRankingList();
}

void RaidBossUI::OnReceiveServerRankData(const GSArray& ranking) {
    rankDataList.clear();
    isRaidingFinished = true;
    StartCloseUI();
    for (const GSDataWrapper& each : ranking) {
        const GSObject& row = *each.GetGSObject();
        AddRankData(row.GetInt("b"), row.GetInt("c"), row.GetByte("a"));
    }
    RefreshUI();
}

void RaidBossUI::AddRankData(int cid, int dmg, int rank) {
    constexpr int adventurerText = 263108;
    const auto row = std::ranges::find(rankDataList, cid, &DescendingOrderDamage::userCid);
    if (row != rankDataList.end()) {
        row->userDmg += dmg;
        return;
    }
    const auto data = CharacterManager::Instance()->GetPlayerCharacterData(cid);
    const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(cid);
    rankDataList.push_back(
        {cid, dmg, data ? data->FullName() : cText::GetText(adventurerText), rank, character && character->IsPlayer()});
}

void RaidBossUI::RemoveRankData(int cid) {
    if (isRaidingFinished) return;
    if (std::erase_if(rankDataList, [&](const DescendingOrderDamage& row) { return row.userCid == cid; })) RefreshUI();
}

DescendingOrderDamage RaidBossUI::GetRankDataByCID(int cid) const {
    const auto row = std::ranges::find(rankDataList, cid, &DescendingOrderDamage::userCid);
    return row == rankDataList.end() ? DescendingOrderDamage{} : *row;
}

void RaidBossUI::RefreshUI() {
    std::ranges::stable_sort(rankDataList, std::greater(), &DescendingOrderDamage::userDmg);
    for (size_t i = 0; i < slotList.size(); i++)
        slotList[i]->Show(static_cast<int>(i) + 1, i < rankDataList.size() ? &rankDataList[i] : nullptr);
    if (rankDataList.empty()) SetActiveSlot(false);
}

void RaidBossUI::ClearRankingList() {
    rankDataList.clear();
    RefreshUI();
}
