#pragma once
#include "engine/AnimationCurve.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class GSArray;
class Kit2dSprite;
class Kit2dUIItem;

/// The contents of the reward box at the end of the tutorial. If `items` is null, the box couldn't be opened.
struct TutorialReward {
    int gold = 0;
    std::shared_ptr<GSArray> items;
};

struct GamePopupTutorialCompletionPopup : UICreateData {
    using Received = std::function<void(const TutorialReward&)>;
    GamePopupTutorialCompletionPopup(std::function<void(Received)> boxOpenAction, Received afterWork);
    std::function<void(Received)> boxOpenAction; // called when the player taps the box; requests the reward
    Received afterWork;                          // called when the popup closes
};

/// Congratulates the player. Tapping the box opens the reward; there is no other way to close the popup.
class TutorialCompletionPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void OnClickBtn();
    Routine TouchCapsulFadeInAnim();

    Ref<Kit2dSprite> sprite, blackScreen;
    Ref<Kit2dUIItem> btn;
    std::shared_ptr<GamePopupTutorialCompletionPopup> uiData;
    float CapsulShakeStrength = 2, CapsulShakeDuration = 1.2f;
    bool completeAnimation = false, btnCliecked = false;
    std::optional<TutorialReward> reward; // set when the server's reply arrives
};
