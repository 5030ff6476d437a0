#pragma once
#include "engine/SceneObject.h"

#include <any>

class CustomTextMesh;
class MinigameTalkUI;
enum class TalkUIEvent : int;

/// The minigame's counters and popups in the title window. It restarts whenever it is enabled: first a conversation and
/// two tips, then the counters, and the result of each round.
class MinigameUI : public Component {
public:
    void SetScore(int score, int maxScore);
    void SetRemainTime(int remainTime); // hundredths of a second
    void ShowResultPopup(int curScore, int maxScore);
    void ShowGoToLobby() { goToLobbyPanel->SetActive(true); }

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void ShowTalk();
    void OnTalkEvent(TalkUIEvent event, const std::any& data);
    void EndTalk();
    void ShowSecondTip();
    void StartGame();
    void RestartGame();
    void GoToLobby();

    Ref<CustomTextMesh> starText, maxStarText, remainTimeText, resultPopupStarText, resultPopupMaximalText;
    Ref<SceneObject> firstTipPopup, secondTipPopup, resultPopup, goToLobbyPanel;
    Ref<MinigameTalkUI> minigameTalkUI;
    bool isFresh = false, hasMoreLines = false;
    int preRemainTime = 0;
};
