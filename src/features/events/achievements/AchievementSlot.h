#pragma once
#include "engine/Component.h"

#include <functional>
#include <memory>

class ClaimButton;
class CustomTextMesh;
class DCharAchieve;
class GiftSlots;
class Kit2dSprite;
class SceneObject;

/// A row of the achievements: the task, the progress, the reward, and the button that claims it.
class AchievementSlot : public Component {
public:
    using SelectSlotDelegate = std::function<void(Ref<AchievementSlot>)>;
    void Init(std::shared_ptr<DCharAchieve> achieve, SelectSlotDelegate action);
    void Refresh() { SetDistplayData(); }
    const std::shared_ptr<DCharAchieve>& Data() const { return achieve; }

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void SetDistplayData();
    void GetAchieveIcon(); // sets the icon and its caption
    void OnClickRcvBtn();

    Ref<Kit2dSprite> icon;
    Ref<CustomTextMesh> iconTMesh, Name, desc;
    Ref<SceneObject> iconMask;
    Ref<ClaimButton> rcvBtn;
    Ref<GiftSlots> reward;
    std::string usualIcon; // the icon that the template sets
    std::shared_ptr<DCharAchieve> achieve;
    SelectSlotDelegate SelectSlotAction;
};
