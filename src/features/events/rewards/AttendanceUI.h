#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class RewardSlot;
struct LoginBonusData;

/// The rewards for logging in every day. Today's has already been sent by mail.
class AttendanceUI : public OrvaneUIPopup {
public:
    enum class eAttendanceType : int { DAY_28, DAY_14, DAY_7 }; // DAY_14 and DAY_7 also show the month

    void OnWake() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Show(eAttendanceType type, const LoginBonusData& today);
    void Close() override;
    bool OnClickBackBtn() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void ShowToday();
    void GetLoginBonusData(); // requests the data, then fills the board
    void InitBoard(const LoginBonusData* today);

    bool isEmpty = false;
    RequestGuard guard;

    RowList<RewardSlot> days;
    Ref<SceneObject> shortBoardTexts;
    std::vector<Ref<CustomTextMesh>> eventTexts;
};
