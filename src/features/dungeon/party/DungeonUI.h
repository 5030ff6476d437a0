#pragma once
#include "engine/Component.h"

/// The bar with the settings and leave buttons, in dungeons and in the wedding hall.
class DungeonUI : public Component {
public:
    /// Also closes any yes-or-no question, such as whether to leave.
    void SetActive(bool active);
    void NameFields(Fields& f) override;

private:
    void OnClickSettingBtn();
    void OnClickDungeonExitBtn();
};
