#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class GiftSlots;
class IUIAnimationComponent;
struct InfiniteTowerData;

/// The result of a floor of the tower. Open it with a CreateData of INFINITE_TOWER_RESULT_UI; times are in
/// milliseconds.
class InfiniteTowerResultUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    static std::string ConvertSecToText(int millisec); // "01:23:45": minutes, seconds, hundredths

private:
    struct Run {
        const InfiniteTowerData* stage;
        int time, best;
        bool isFirst;
    };
    void ShowClear(const Run& run);
    void ShowSeasonEnd();
    void OnClickNextFloor();
    void OnClickQuit();

    float closeAvailableTimer = 2; // seconds until the back key works
    Ref<CustomTextMesh> titleTMesh, newRecordImprovementTMesh, curClearTimeTMesh, bestClearTimeTMesh;
    Ref<SceneObject> newRecordPanelRoot, newRecord, newRecordImprovementPanelRoot, bestRecordPanelRoot,
        firstClearRewardPanelRoot, seasonChanged, nextFloorButton, cheer;
    Ref<GiftSlots> gifts;
    Ref<IUIAnimationComponent> entrance;
};
