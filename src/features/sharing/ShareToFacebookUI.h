#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class ShareToFacebookPresenter;

/// Offers a reward for a post about the game, and counts down to the next one.
class ShareToFacebookUI : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    void Repaint();
    void UpdateTimer(int64_t tick);

    std::shared_ptr<ShareToFacebookPresenter> presenter;
    Ref<CommonButton> btnPost;
    Ref<CustomTextMesh> textRemainTime;
    Ref<GiftSlots> rewards;
    double repaintedAt = 0;
};
