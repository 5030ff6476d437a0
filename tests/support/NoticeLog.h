#pragma once
#include "game/hud/notices/NotificationBase.h"

/// A notification box that only stores its texts, for tests that don't load the UI's bundles.
class NoticeLog : public NotificationBase {
public:
    std::vector<std::string> texts;
    void OnWake() override {
        alarmBoxGO = SceneObject::Create("Box", &Object());
        kind = NoticeTurn::Answer; // shown immediately
    }

private:
    void SetDetailDisplay(NotificationInfo& info) override { texts.push_back(info.text1); }
};
