#pragma once
#include "engine/DateTime.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonButton;
class CustomTextMesh;
class InfiniteTowerFloors;
class InfiniteTowerRanking;
class InfiniteTowerStageInfo;
struct InfiniteTowerData;

struct Window_InfiniteTower : UICreateData {
    bool startNextStage = false; // enter the next floor immediately
};

/// The infinite tower: its floors and their monsters, the season's ranking, and the start button.
class InfiniteTowerEntryUI : public OrvaneUIWindow {
public:
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void requestSeasonInfo();
    void seasonOn();
    void seasonOff();
    void SelectFloor(int index);
    void ActiveBtn(); // shows the right button for the selected floor
    void ShowTickets();
    void CountToNextSeason();

    void onClickStartButtn();
    void EnterTheDungeon(const InfiniteTowerData& stage);
    static bool enoughStat(const InfiniteTowerData& stage);
    void StartTheDungeon(const InfiniteTowerData& stage);
    void onClickRewardButton();
    void OnClickCloseBtn();

    bool startNextStage = false;
    int currentFocus = -1; // index of the selected floor
    int shownSeconds = -1; // countdown to the next entry or season
    enum { Waiting, InSeason, OffSeason, DaysOff } state = Waiting;

    Ref<InfiniteTowerFloors> floors;
    Ref<InfiniteTowerStageInfo> stageInfo;
    Ref<InfiniteTowerRanking> ranking;
    Ref<SceneObject> SeasonOnObject, SeasonOffObject, SeasonOffAlarm, RewardButton;
    Ref<SceneObject> EnterButtonObject, WaitingButtonObject, WaitBtnWaitText, WaitBtnRetryText;
    Ref<CustomTextMesh> SeasonTitleText, SeasonRemainTime, WaitBtnCountText, WaitBtnTimeText;
    Ref<CommonButton> WaitButton;
};
