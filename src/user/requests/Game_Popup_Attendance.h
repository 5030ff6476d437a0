#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

struct Game_Popup_Attendance : ScreenRequest {
    explicit Game_Popup_Attendance(int attendanceRewardID)
        : ScreenRequest(UIScreen::GAME_POPUP_ATTENDANCE_DEFAULT), attendanceRewardID(attendanceRewardID) {}
    int attendanceRewardID;
};
