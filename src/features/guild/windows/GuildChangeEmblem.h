#pragma once
#include "engine/Component.h"

#include <functional>

class CustomTextMesh;
class EmblemPicker;
class GuildSummary;
class PriceButton;

/// Changes the emblem of the player's guild, for diamonds.
class GuildChangeEmblem : public Component {
public:
    void InitUI(std::function<void()> closeProc); // closeProc is called after the change
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    bool CheckAvailable();
    void RequestChangeEmblem();
    std::function<void()> closeProc;
    Ref<GuildSummary> summary; // the guild's summary, whose emblem shows the preview
    Ref<EmblemPicker> picker;
    Ref<CustomTextMesh> pointText, introduction;
    Ref<PriceButton> changeButton;
};
