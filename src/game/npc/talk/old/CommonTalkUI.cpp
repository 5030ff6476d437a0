// Lines in the old talk window. What the NPC offers afterwards is in CommonTalkUIFunctions.cpp.
#include "game/npc/talk/old/CommonTalkUI.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/UIInputManager.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/FieldEvents.h"
#include "game/npc/NpcControl.h"
#include "game/npc/talk/TalkStringParser.h"
#include "game/npc/talk/old/CommonTalkUIView.h"
#include "game/quest/talk/CommonTalkQuestUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/quests/DCharQuest.h"

static constexpr int ChapterOverText = 262538;
static constexpr int EpilogueText = 262537, GoOnText = 262539;

COMPONENT(CommonTalkUI);

static constexpr float SecondsPerCharacter = 0.02f, TutorialDepth = -680;

static std::string TextOrError(int id) { return cText::GetText(id, "TEXT_ERROR"); }
static std::string GetTalk(const NpcTalkData& line) { return line.Message_id ? TextOrError(line.Message_id) : ""; }

void CommonTalkUI::Init(const OpenRequest& data, bool) {
    uiData = {data, &RequestAs<CommonPopup_NpcTalk>(data)};
    if (uiView) DropTalk(); // end the current talk, if the window is already open
    OrvaneUIWindow::Init(data, true);
    BattleDisplay::Instance()->mainCam.ActivateBlurFX(true);
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    npcDatas = uiData->npcControl ? uiData->npcControl->NpcDat : nullptr;

    if (uiData->talkID == 0 && npcDatas) StartQuestTalk();
    else {
        if (uiData->isGuideTutorialMode) uiView->SetGuideTutorialMode();
        StartTalk();
    }

    ResetZPosition();
    Lessons::OnStartGuideTutorial->Add(this, &CommonTalkUI::ResetZPosition);
    if (Lessons::isResetZPosition()) uiManager->OnAfterChangeUI.Add(this, &CommonTalkUI::ResetZPosition);
}

void CommonTalkUI::DropTalk() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    isTyping = isCloseTypeTalk = false;
    OnAfterWork = {};
    DicButton.clear();
    if (questUI) {
        questUI->HideUI();
        uiView->SetQuestMode(false);
    }
}

void CommonTalkUI::GetView() {
    uiView = viewObject->Get<CommonTalkUIView>();
    uiView->background->SetColor({1, 1, 1, 0.5f});
    effects.Init(&Object(), uiView->background, uiView->colorMask);
    uiView->skip->OnClick.Add(this, &CommonTalkUI::OnSkip);
    uiView->next->uiItem->OnClick.Add(this, &CommonTalkUI::OnNext);
}

void CommonTalkUI::InitObservable() { InField().OnTownHeal.Add(this, Closing()); }

void CommonTalkUI::Close() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    effects.OffFadeEffect(); // the back key may interrupt a fade
    BattleDisplay::Instance()->mainCam.ActivateBlurFX(false);
    OrvaneUIWindow::Close();
}

CommonTalkUI::Action CommonTalkUI::Closing() {
    return Bound(this, [this] { CloseIfNotDestoried(); });
}

void CommonTalkUI::CloseAfter(Action last) {
    const auto request = uiData;
    if (last) last();
    if (uiData == request) CloseIfNotDestoried();
}

void CommonTalkUI::ResetZPosition() {
    if (!Lessons::isResetZPosition()) return;
    viewObject->SetPosition({viewObject->Position().x, viewObject->Position().y, TutorialDepth});
}

// Choosing what to play.

NpcTalk CommonTalkUI::ChainFrom(int id) { return id ? NPCDataManager::Instance()->GetTalkChain(id) : NpcTalk(); }

void CommonTalkUI::StartTalk() {
    const NpcTalk lines = ChainFrom(uiData->talkID);
    lines.empty() ? Close() : Play(lines);
}

void CommonTalkUI::StartBaseTalk() { Play(npcDatas->baseTalkData, npcDatas->baseTalkData.size() > 1); }

void CommonTalkUI::StartQuestTalk() {
    const auto firstIn = [](const std::vector<Quest>& quests, eQuestState state) {
        const auto found = std::ranges::find(quests, state, &DCharQuest::StateType);
        return found == quests.end() ? nullptr : *found;
    };
    const NpcQuestData& quests = uiData->npcControl->QuestData.value();
    if (const Quest done = firstIn(quests.curCompleteQuestList, eQuestState::FULFILL_CONDITION))
        return PlayQuest(done, false);
    questData = firstIn(quests.curRequestQuestList, eQuestState::PROCESS);
    if (questData) Play(ChainFrom(questData->Data->progress_desc_id));
    else StartBaseTalk();
}

void CommonTalkUI::PlayQuest(const Quest& quest, bool isAccept) {
    questData = quest;
    OnAfterWork = [=, this] { OpenQuestUIResult(isAccept); };
    Play(ChainFrom(isAccept ? quest->Data->request_desc_start_id : quest->Data->complete_desc_start_id));
}

void CommonTalkUI::Play(NpcTalk lines, bool isTalkAnim) {
    talkDataList = std::move(lines);
    lineIndex = 0;
    if (talkDataList.empty()) uiView->SetNext(); // there is nothing to read, but the player must be able to continue
    else Show(isTalkAnim);
}

// Showing a line.

void CommonTalkUI::Show(bool isTalkAnim) {
    const NpcTalkData& line = *talkDataList[lineIndex];
    effects.OffFadeEffect();
    for (const auto& button : uiView->ButtonList) button->Object().SetActive(false);
    ShowCutIn(line);
    uiView->nameTMesh->SetText(SetTag(TextOrError(line.NpcName_id)));
    const std::string talk = SetTag(GetTalk(line));
    uiView->SetSkip(isTalkAnim);
    if (isTalkAnim) {
        uiView->SetNext();
        StartTalkAnim(talk);
    } else {
        uiView->talkTMesh->SetText(talk);
        OnNPCEvent();
    }
    ScenarioMode();
}

void CommonTalkUI::ShowCutIn(const NpcTalkData& talkData) {
    if (talkData.CutInPos < 0 || talkData.CutInPos >= std::ssize(uiView->cutInArr)) return;
    cutInDir = talkData.CutInPos;
    const int64_t number = std::abs(int64_t{talkData.CutInImage});
    if (talkData.NpcName() != "<%s>") uiView->SetCutInTexture(talkData.CutInImage, cutInDir);
    else uiView->SetUserCharCuInTexture(number / 4 == 2500 ? static_cast<int>(number) : 10000, cutInDir);
    uiView->Highlight(cutInDir);
}

void CommonTalkUI::ScenarioMode() {
    if (isScenario == Scenario::Off) return;
    isScenario = isScenario == Scenario::Asked ? Scenario::Shown : Scenario::Off;
    uiView->SetScenarioMode(isScenario == Scenario::Shown);
}

// Tags.

std::string CommonTalkUI::SetTag(const std::string& talk) {
    TalkStringParser parser;
    parser.Parse(talk, "");
    for (const TagInfo& tag : parser.GetTalkTags()) PlayTag(tag);
    return parser.GetTalkText();
}

void CommonTalkUI::PlayTag(TagInfo tag) {
    using Type = CommonTalkTag::TagType;
    if (tag.filter >= 0) { // this window doesn't support timing: such a value is invalid
        tag.value = 0;
        tag.strValue += ",t=";
    }
    const Type type = tag.tag->tagType;
    if (type == Type::Img) return uiView->SetImage(TagInfo::Whole(tag.value));
    if (type != Type::RemoveNPC && !IsPlayTagable()) return;
    if (type == Type::Scene) isScenario = Scenario::Asked;
    effects.PlayTag(tag, cutInDir < 0 ? nullptr : Ref(&uiView->cutInArr[cutInDir].sprite->Object()), false);
}

// The typewriter.

void CommonTalkUI::StartTalkAnim(std::string talk) {
    talked = std::move(talk);
    isTyping = true;
    talkAnim = CoroutineManager::Instance()->AddCoroutine(this, CoTalkAnim());
}

Routine CommonTalkUI::CoTalkAnim() {
    for (const std::string& typed : TalkStringParser::GetSpanningText(talked)) {
        uiView->talkTMesh->SetText(typed);
        co_yield CoroutineManager::Wait(SecondsPerCharacter);
    }
    talkAnim = {};
    StopTalkAnim();
}

void CommonTalkUI::StopTalkAnim() {
    if (!std::exchange(isTyping, false)) return;
    CoroutineManager::Instance()->RemoveCoroutine(this, std::exchange(talkAnim, {}));
    uiView->talkTMesh->SetText(talked);
    OnNPCEvent();
}

// Next and skip.

void CommonTalkUI::OnNext() {
    if (isTyping) return StopTalkAnim();
    if (!IsLastLine()) {
        lineIndex++;
        return Show(true);
    }
    if (OnAfterWork) return std::exchange(OnAfterWork, {})();
    CloseAfter(uiData->OnNpcTalkEvent);
}

void CommonTalkUI::OnSkip() {
    StopTalkAnim();
    if (!IsLastLine()) {
        isSkip = true;
        while (!IsLastLine()) SetTag(GetTalk(*talkDataList[++lineIndex]));
        Show(true);
        isSkip = false;
        StopTalkAnim();
    }
    OnNext();
}

void CommonTalkUI::OnNPCEvent() {
    if (!IsLastLine()) return;
    uiView->SetSkip(false);
    if (std::exchange(isCloseTypeTalk, false)) return uiView->SetClose();
    if (OnAfterWork) return;

    const int nextID = uiData->GetNextTalkID();
    uiView->SetClose();
    if (npcDatas) ShowFunctionButtons();
    else if (nextID >= 1) {
        uiData->talkID = nextID;
        const int label = uiData->isEndTalk1() ? EpilogueText : GoOnText;
        uiView->ButtonAlign(uiView->next, GetWidthFromCreatorButton(0, label, 0, [this] { StartTalk(); }));
    }
    if (uiData->showEndNotification()) TellInField(ChapterOverText);
}
