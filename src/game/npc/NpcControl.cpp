#include "game/npc/NpcControl.h"

#include "engine/BoxCollider.h"
#include "engine/Format.h"
#include "engine/Layers.h"
#include "engine/models/Animation.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/model/components/CharacterShadow.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/director/BattleDisplay.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/gauges/FieldNpcUI.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/npc/NPCManager.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/services/InAppTracker.h"

static constexpr int StopAutoPlayText = 264063;

COMPONENT(NpcControl);

using NpcEffect = NPCManager::NpcEffect;

static constexpr int NpcWithOwnIcon = 2206;

void NpcControl::OnWake() {
    SceneObject& body = Object();
    currentX = static_cast<int>(body.Position().x * (1 / MapGrid::tileWidth));
    currentY = static_cast<int>(body.Position().y * (1 / MapGrid::tileHeight));
    NpcBoxCol = body.Get<BoxCollider>();
    if (!NpcBoxCol) {
        NpcBoxCol = body.Add<BoxCollider>();
        NpcBoxCol->center = {0, 0.5f, 0};
    }
    npcTouchUIItem = body.Get<Kit2dUIItem>();
    if (!npcTouchUIItem) npcTouchUIItem = body.Add<Kit2dUIItem>();
    uiHolder = SceneObject::Create("uiHolder", &body);
    uiHolder->SetRotation({}); // the body is rotated, but name and marks must face the camera
    npcCharUI = uiHolder->Add<CharacterUI>();
    PlayIdleClips();
    body.SetLayerOfTree(Layers::ByName("3DObjects"));
}

void NpcControl::PlayIdleClips() {
    const auto animation = Object().Get<Animation>();
    if (!animation) return;
    const auto usual = animation->State(animation->playAutomatically);
    for (const auto& state : usual ? std::vector{usual} : animation->States()) {
        state->wrapMode = WrapMode::Loop;
        animation->Play(state->name);
    }
}

void NpcControl::Init(const MAPEVENT& mapEvent, const MAPDATA& map) {
    npcNo = mapEvent.EventTypeID;
    NpcDat = NPCDataManager::Instance()->GetNpcDatas(npcNo);
    npcName = NpcDat ? CustomUtils::GetNpcName(NpcDat) : "Unknown";
    Object().name = Format("NPC_{0}({1})", npcName, npcNo);
    if (!NpcDat) return;

    MapEvtData.emplace(mapEvent, map);
    ShowQuests();
    if (const eNPCEventType first = NpcDat->evtTypeArr[0];
        first != eNPCEventType::HOUSING_RANKING && first != eNPCEventType::TOWN_WARP)
        if (const auto shadow = NpcEffect::shadow.Instantiate(uiHolder)->Get<CharacterShadow>()) shadow->InitNPC();
    Activate(MapEvtData->evtSubType == eEventSubType::EXEC_USER);

    npcTouchUIItem->OnClick.Add(this, &NpcControl::OnTouchNpc);
    if (const auto character = FindOwnData())
        character->CharQuestInfo.OnQuestChanged.Add(this, &NpcControl::OnQuestChanged);
}

void NpcControl::OnDestroy() { SetQuestPointerEffect(false); }

bool NpcControl::isVisible() const { return MapEvtData && MapEvtData->isExistObjectImg && Object().ActiveSelf(); }
bool NpcControl::IsEarned() const { return MapEvtData && MapEvtData->evtSubType == eEventSubType::VISIBLE_USER; }

bool NpcControl::IsDungeonExit() const {
    return MapEvtData && MapEvtData->NpcEvtPlayType == eNpcMapEventPlayType::DUNGEON_EXIT_NPC;
}

bool NpcControl::Equals(const Ref<NpcControl>& other) const {
    return NpcDat && other && other->NpcDat && other->NpcDat->type == NpcDat->type;
}

void NpcControl::Activate(bool value) {
    if (isVisible() != value) Object().SetActive(value);
}

void NpcControl::SetVisible() {
    if (!IsEarned()) return;
    Activate(true);
    SetQuestPointerEffect(true);
    SetQuestMarkEffect(eQuestMarkType::COMPLETE);
    ShowTypeIcon(false);
    MapEvtData->OnPlayMapEvent();
}

// Quest marks.

void NpcControl::OnQuestChanged(const std::shared_ptr<DCharQuest>&) {
    if (QuestData) ShowQuests();
}

void NpcControl::ShowQuests() {
    QuestData.emplace(npcNo);
    SetQuestPointerEffect(QuestData->isExistCompleteMainQuest());
    SetQuestMarkEffect(QuestData->questMarkType());
    const auto icon = npcNo == NpcWithOwnIcon ? std::optional<std::string>("scene_icon_224") : std::nullopt;
    npcCharUI->Init(npcName, NpcDat->type, Faction::NPC, icon);
    ShowTypeIcon(!questMarkObj);
}

void NpcControl::ShowTypeIcon(bool on) {
    if (npcCharUI->npcFieldUI) npcCharUI->npcFieldUI->typeIcon->Object().SetActive(on);
}

void NpcControl::SetQuestPointerEffect(bool createObj) {
    for (auto& each : std::exchange(questPointers, {})) each.Dispose();
    if (!createObj) return;
    const auto isOver = [npc = Ref(&Object())] { return !npc || !npc->ActiveInScene(); };
    using Sprite = BattleDisplay::eScreenPointerType;
    using Motion = BattleDisplay::ePointerAnimation;
    const Vector3 offset{0, 0.5f, 0};
    auto& pointers = BattleDisplay::Instance()->bd_OffScreenPointer;
    questPointers = {
        pointers.Play(Sprite::QUEST_POINTER, Motion::TWEEN_SCALE, &Object(), offset, isOver, false, true, 0.05f),
        pointers.Play(Sprite::QUEST_ICON, Motion::BLINK, &Object(), offset, isOver, true, false, 0.15f)};
}

void NpcControl::SetQuestMarkEffect(eQuestMarkType type) {
    DestroyNow(questMarkObj);
    if (type == eQuestMarkType::COMPLETE) questMarkObj = NpcEffect::yellowQuestMark.Instantiate(uiHolder);
    if (type == eQuestMarkType::REQUEST) questMarkObj = NpcEffect::grayQuestMark.Instantiate(uiHolder);
    if (type == eQuestMarkType::ACCEPTABLE) questMarkObj = NpcEffect::greenQuestMark.Instantiate(uiHolder);
}

// Talking.

void NpcControl::OnTouchNpc() {
    if (UIInputManager::Instance()->vPad.isFloating()) return;
    if (isActive && isVisible() && MapEvtData->CheckRequireMapEvent()) OpenNpcTalkUI();
}

void NpcControl::OnStartMapEvent(bool isMet) {
    if (!MapEvtData || !isActive) return;
    if (MapEvtData->isExistObjectImg && !isVisible()) SetVisible();
    else if (isMet || !MapEvtData->isExistObjectImg || MapEvtData->CheckRect()) OpenNpcTalkUI();
}

void NpcControl::OpenNpcTalkUI() {
    if (OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_NPC_TALK)) return;
    if (!Lessons::isCanTalkNPCTuto() || !MapEvtData) return;
    PlaySound();
    if (IsDungeonExit() && GameSceneManager::Instance()->CurScene() == GameScene::MultiDungeon)
        InAppTracker::QuestDeathDragonTalkInvoke();
    Execute_DEPRECATED();
}

void NpcControl::PlaySound() const {
    const auto config = CustomConfig::DefaultConfigSetting();
    if (NpcDat->m_nSoundEffect == 0 || !config || config->UseVoice() != DefaultConfigSetting::UseVoiceState::CV) return;
    SoundManager::Instance()->Play(NpcDat->m_nSoundEffect, SoundManager::Group::UI, SoundManager::Channel::CV_2D,
                                   SoundManager::Cache::Map, nullptr, false, std::to_string(npcNo), 1);
}

void NpcControl::Execute_DEPRECATED() {
    if (PlayerForce::IsInDuel() || IsDuelCountedDown()) return;
    if (const auto button = BattleFieldUI::Instance()->autoButtonUI; button && button->IsAutoMode()) {
        WarnInField(StopAutoPlayText);
        return;
    }
    if (NpcDat->type == eNPCEventType::TOWN_WARP) {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_TOWN_WARP, npcNo);
        return;
    }
    if (OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_TALK_UI2)) return;

    const auto request = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
    request->Put("NPC_ID", npcNo);
    request->Put("NIGHTMARE_SERVICE",
                 static_cast<INightmareQuestService*>(&AccountDataManager::Instance()->NightmareInfo));
    const auto talk = OrvaneUIManager::OpenUIControl(request, npcNo);
    if (!talk || talk->isDestroyed()) return;
    GuideAchieveInfo().OnTalk(npcNo);
    OrvaneUIManager::Instance()->CloseAllUIExcept(
        {UIControlType::COMMON_TALK_UI2, UIControlType::PORTRAIT_CHATTING_POPUP_UI, UIControlType::POWER_SAVING_UI});
    SoundManager::ModifyBGMVolume(true);
    // not bound to this NPC, who may have been removed by then
    talk->OnClose.Add(nullptr, [] { SoundManager::ModifyBGMVolume(false); });
    talk->OnClose.Add(this, &NpcControl::OnEndNpcTalkUI);
}

void NpcControl::OnEndNpcTalkUI() {
    if (!IsDungeonExit()) return;
    Activate(false);
    if (const auto scene = GameScene_Base::Current()) scene->ExitPlayingMapEvent();
}
