#include "app/patch/minigame/MinigameUI.h"

#include "app/patch/MinigameLoader.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "game/npc/talk/views/TalkViews.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

using namespace MinigameEvent;

COMPONENT(MinigameUI);

static constexpr int NPCNameID = 30222, NextButtonID = 1800004;

void MinigameUI::NameFields(Fields& f) {
    f("starText", starText);
    f("maxStarText", maxStarText);
    f("remainTimeText", remainTimeText);
    f("firstTipPopup", firstTipPopup);
    f("secondTipPopup", secondTipPopup);
    f("resultPopup", resultPopup);
    f("resultPopupStarText", resultPopupStarText);
    f("resultPopupMaximalText", resultPopupMaximalText);
    f("goToLobbyPanel", goToLobbyPanel);
    f("minigameTalkUI", minigameTalkUI);
    f.Action("ShowSecondTip", &MinigameUI::ShowSecondTip);
    f.Action("StartGame", &MinigameUI::StartGame);
    f.Action("RestartGame", &MinigameUI::RestartGame);
    f.Action("GoToLobby", &MinigameUI::GoToLobby);
}

void MinigameUI::OnEnable() {
    for (const auto& each : {firstTipPopup, secondTipPopup, resultPopup, goToLobbyPanel}) each->SetActive(false);
    isFresh = true; // this window's children aren't awake yet, so OnFrame does the rest
}

void MinigameUI::OnStart() {
    OnScoreRefreshed.AddListener(this, &MinigameUI::SetScore);
    OnRemainTimeChanged.AddListener(this, &MinigameUI::SetRemainTime);
    OnMinigameEnd.AddListener(this, &MinigameUI::ShowResultPopup);
    minigameTalkUI->AddEventListener(this, &MinigameUI::OnTalkEvent);
}

void MinigameUI::OnFrame() {
    if (!std::exchange(isFresh, false)) return;
    starText->SetText("0");
    maxStarText->SetText("0");
    remainTimeText->SetText("00:00:00");
    preRemainTime = 0;
    ShowTalk();
}

// The introduction.

void MinigameUI::ShowTalk() {
    MinigameTalkUI& talk = *minigameTalkUI;
    talk.Object().SetActive(true);
    talk.Init();
    talk.SetActiveSkip(true);
    talk.RemoveAllButtons();
    const int next = talk.AddButton();
    talk.SetActiveButton(next, true);
    talk.SetButtonStyle(next, cText::GetText(NextButtonID), TalkUIButtonStyle::Yes, 0, 0);
    talk.SetConversation({{NPCNameID, 95453}, {NPCNameID, 95454}, {NPCNameID, 95455}, {NPCNameID, 95456}}, 0);
    hasMoreLines = talk.MoveNext();
}

void MinigameUI::OnTalkEvent(TalkUIEvent event, const std::any&) {
    if (event == TalkUIEvent::OnClickSkip) {
        minigameTalkUI->Skip();
        return EndTalk();
    }
    if (event != TalkUIEvent::OnButtonClicked) return;
    if (!hasMoreLines) {
        minigameTalkUI->FinishTalkAnim();
        EndTalk();
    } else if (minigameTalkUI->IsTalking) {
        minigameTalkUI->FinishTalkAnim();
    } else {
        hasMoreLines = minigameTalkUI->MoveNext();
    }
}

void MinigameUI::EndTalk() {
    minigameTalkUI->Close();
    minigameTalkUI->Object().SetActive(false);
    firstTipPopup->SetActive(true);
}

void MinigameUI::ShowSecondTip() {
    firstTipPopup->SetActive(false);
    secondTipPopup->SetActive(true);
}

// The game.

void MinigameUI::StartGame() {
    OnPlayerInput.Invoke(ActionType::StartGame, InputType::Click);
    secondTipPopup->SetActive(false);
}

void MinigameUI::RestartGame() {
    OnPlayerInput.Invoke(ActionType::RestartGame, InputType::Click);
    resultPopup->SetActive(false);
}

void MinigameUI::GoToLobby() { OnPlayerInput.Invoke(ActionType::GoToLobby, InputType::Click); }

void MinigameUI::SetScore(int score, int maxScore) {
    starText->SetText(Format("{0}/[f28]{1}[/f]", score, MinigameLoader::StarCount));
    maxStarText->SetText(std::to_string(maxScore));
}

void MinigameUI::SetRemainTime(int t) {
    if (std::exchange(preRemainTime, t) == t) return;
    remainTimeText->SetText(Format("{0:00}:{1:00}:{2:00}", t / 6000, t / 100 % 60, t % 100));
}

void MinigameUI::ShowResultPopup(int curScore, int maxScore) {
    resultPopup->SetActive(true);
    resultPopupStarText->SetText(std::to_string(curScore));
    resultPopupMaximalText->SetText(std::to_string(maxScore));
}
