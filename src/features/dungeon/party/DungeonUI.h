#pragma once
#include "engine/Component.h"

/// The bar with the settings and the way out, in dungeons and in the wedding hall.
class DungeonUI : public Component {
public:
    /// Either way a question whether to leave goes.
    void SetActive(bool active);
    void NameFields(Fields& f) override;

private:
    void OnClickSettingBtn();
    void OnClickDungeonExitBtn();
};
