#include "features/dungeon/party/MultiDungeonUI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/dungeon/local/GameScene_PlayLocal.h"
#include "game/director/BattleDisplay.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/HudWidgetRow.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"

#include <algorithm>

COMPONENT(MultiDungeonUI);

static const HudWidgetRow stageDisplay{HudWidget::MultiDungeon, "MultiDungeonUI",
                                       HudWidgetRow::Keep<&BattleFieldUI::multiDungeonUI>, HudAnchor::UpperCenter};

static constexpr int MonstersLeftText = 262832, MoveOnText = 262833;

static void Alert(DirectorTypes::eScreenAlertType type) { BattleDisplay::Instance()->bd_OnScreenAlert.Play(type); }

UsablePotionCountUI MultiDungeonUI::PotionsOfField() {
    const auto display = BattleFieldUI::Instance()->multiDungeonUI;
    return display ? display->UsablePotionCount : UsablePotionCountUI();
}

void MultiDungeonUI::Init(int mapIndex) {
    const DungeonData* stage = DungeonDataManager::Instance()->GetDungeonInfoDataByMapIndex(mapIndex);
    isLastStage = stage && stage->next_dungeon_id == 0;
    Wave all;
    for (const MOBARRANGE& row : MobArrangeManager::Instance()->GetDataList_MOBARRANGE(mapIndex))
        all.total += row.Count;
    timePanelRoot->SetActive(false);
    floorPanel->SetActive(false);
    fadingModel->InitAsInspected(0);
    fadeEffectMask->Object().SetActive(false);
    Begin(true, {all});
}

void MultiDungeonUI::Init(const InfiniteTowerData& stage) {
    isLastStage = false;
    localDungeonTime = stage.floor_settime;
    timePanelRoot->SetActive(localDungeonTime > 0);
    if (const auto scene = GameScene_PlayLocal::Current()) {
        scene->onElapsedTimeChanged.RemoveOwner(this);
        if (localDungeonTime > 0) scene->onElapsedTimeChanged.Add(this, &MultiDungeonUI::OnTimeElapsed);
    }
    if (localDungeonTime > 0) ShowTime(localDungeonTime);

    const bool tower =
        InfiniteTowerDataManager::GetDataLocalGameType(stage.floor_seq) == eLocalGameType::INFINITE_TOWER;
    floorPanel->SetActive(tower);
    if (tower) curFloorText->SetText(cText::GetText(stage.inifinity_name_id));

    std::vector<Wave> monsters(1);
    for (const InfiniteSpawnData& row : InfiniteTowerDataManager::Instance()->GetSpawnDataList(stage.floor_seq)) {
        monsters.resize(std::max<size_t>(monsters.size(), row.wave + 1));
        monsters[row.wave].total += row.max_spawn;
        if (MonsterDataManager::Instance()->GetMobData(row.mob_id)->isBoss) monsters[row.wave].hasBoss = true;
    }
    Begin(false, std::move(monsters));
}

void MultiDungeonUI::Begin(bool ofParty, std::vector<Wave> monsters) {
    inParty = ofParty;
    waves = std::move(monsters);
    for (Wave& each : waves) each.left = each.total;
    wave = ofParty ? 0 : 1;
    deadMonsterKeySet.clear();
    HideNotification();
    if (wave < waves.size()) Refresh(); // the stage may have no monsters
    MonsterSpawnManager::Instance()->OnPlayerMonsterKill_AITYPE.RemoveOwner(this);
    MonsterSpawnManager::Instance()->OnPlayerMonsterKill_AITYPE.Add(this, &MultiDungeonUI::OnMonsterDead);
}

void MultiDungeonUI::Clear() {
    ShowWaiting("");
    if (const auto monsters = MonsterSpawnManager::Instance()) monsters->OnPlayerMonsterKill_AITYPE.RemoveOwner(this);
    if (const auto scene = GameScene_PlayLocal::Current()) scene->onElapsedTimeChanged.RemoveOwner(this);
    HideNotification();
    for (Wave& each : waves) each = {};
    wave = 0;
}

void MultiDungeonUI::OnMonsterDead(MonsterAIType, int monsterKey) {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_MONSTER_KILL);
    if (wave >= waves.size() || !deadMonsterKeySet.insert(monsterKey).second) return;
    waves[wave].left--;
    Refresh();
}

void MultiDungeonUI::Refresh() {
    if (wave + 1 < waves.size() && waves[wave].left <= 0) wave++;
    int left = 0, total = 0;
    for (const Wave& each : waves) {
        left += each.left;
        total += each.total;
    }
    if (left == 0 && !inParty) return HideNotification();

    if (!inParty && waves[wave].BossHasJustCome()) Alert(DirectorTypes::eScreenAlertType::DUNGEON_BOSS);
    ShowCount(left, total);
    if (left == 0 && !isLastStage) ShowWayOn();
    else notificationBox->Object().SetActive(false);
}

void MultiDungeonUI::ShowWayOn() {
    notificationBox->Object().SetActive(true);
    if (scalingNotiBox) return;
    notificationBox->Object().SetLocalScale({1, 1, 1});
    notificationBoxText->SetText(cText::GetText(MoveOnText));
    notificationBoxText->ForceRebuild();
    notificationBoxText->SetSprite(0, notificationTouchSprite);
    scalingNotiBox = CoroutineManager::Instance()->AddCoroutine(this, ScalingNotiBox());
}

void MultiDungeonUI::ShowCount(int left, int total) {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_NORMAL_ALARM1);
    notificationRoot->SetActive(true);
    notificationText->SetText(
        FilledText(MonstersLeftText, {{ReplacingValueType::COUNT, left}, {ReplacingValueType::MAX_COUNT, total}}));
}

void MultiDungeonUI::ShowWaiting(const std::string& text) {
    waitingSign->SetActive(!text.empty());
    waitingText->SetText(text);
}

void MultiDungeonUI::HideNotification() {
    notificationRoot->SetActive(false);
    notificationBox->Object().SetActive(false);
}

Routine MultiDungeonUI::ScalingNotiBox() {
    for (float elapsed = 0; notificationBox->Object().ActiveSelf(); elapsed += Clock::DeltaTime()) {
        const float scale = containerMove.Evaluate(elapsed);
        notificationBox->Object().SetLocalScale({scale, scale, 1});
        co_yield nullptr;
    }
    scalingNotiBox = nullptr;
}

bool MultiDungeonUI::AvailableMoveNext() const {
    return !isLastStage && std::ranges::none_of(waves, [](const Wave& each) { return each.left > 0; });
}

void MultiDungeonUI::AutoMove() {
    if (MoveToProtal) MoveToProtal();
    notificationBox->Object().SetActive(false);
}

void MultiDungeonUI::OnStartLocalGame(int type) {
    using enum DirectorTypes::eScreenAlertType;
    if (wave < waves.size() && waves[wave].hasBoss) return Alert(DUNGEON_BOSS);
    switch (static_cast<eLocalGameFloorType>(type)) {
    case eLocalGameFloorType::TIME_ATTACK: return Alert(DUNGEON_ENTER_TYPE2);
    case eLocalGameFloorType::TIME_HOLD: return Alert(DUNGEON_ENTER_TYPE1);
    case eLocalGameFloorType::NONE: return Alert(DUNGEON_ENTER_TYPE0);
    }
}

void MultiDungeonUI::OnTimeElapsed(int time) { ShowTime(localDungeonTime - time); }

void MultiDungeonUI::ShowTime(int seconds) {
    remainTimeText->SetText(Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}

void MultiDungeonUI::StartFadingEffect(float effectTime, std::function<void()> onFadeOut,
                                       std::function<void()> afterWork) {
    fadeEffectMask->Object().SetActive(true);
    const auto lifted = [this, afterWork](Ref<MyUIBlendingModel>) {
        if (afterWork) afterWork();
        fadeEffectMask->Object().SetActive(false);
    };
    const auto covered = [this, effectTime, onFadeOut, lifted](Ref<MyUIBlendingModel>) {
        if (onFadeOut) onFadeOut();
        fadingModel->StartBlending(1, 0, effectTime / 2, Bound(this, lifted));
    };
    fadingModel->StartBlending(0, 1, effectTime / 2, Bound(this, covered));
}

void MultiDungeonUI::BeforeDestroy() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    MonsterSpawnManager::Instance()->OnPlayerMonsterKill_AITYPE.RemoveOwner(this);
}

void MultiDungeonUI::NameFields(Fields& f) {
    UsablePotionCount.NameFields(f);
    f("waitingSign", waitingSign);
    f("waitingText", waitingText);
    f("notificationRoot", notificationRoot);
    f("notificationText", notificationText);
    f("notificationBox", notificationBox);
    f("notificationBoxText", notificationBoxText);
    f("notificationTouchSprite", notificationTouchSprite);
    f("containerMove", containerMove);
    f("timePanelRoot", timePanelRoot);
    f("remainTimeText", remainTimeText);
    f("floorPanel", floorPanel);
    f("curFloorText", curFloorText);
    f("fadeEffectMask", fadeEffectMask);
    f("fadingModel", fadingModel);
    f.Action("AutoMove", &MultiDungeonUI::AutoMove);
}
