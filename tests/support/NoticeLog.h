#pragma once
#include "game/hud/notices/NotificationBase.h"

/// A box that only keeps the texts that it is handed, for tests without the interface's bundles.
class NoticeLog : public NotificationBase {
public:
    std::vector<std::string> texts;
    void OnWake() override {
        alarmBoxGO = SceneObject::Create("Box", &Object());
        kind = NoticeTurn::Answer; // at once
    }

private:
    void SetDetailDisplay(NotificationInfo& info) override { texts.push_back(info.text1); }
};
