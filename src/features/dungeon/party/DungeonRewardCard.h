#pragma once
#include "engine/Component.h"
#include "features/dungeon/party/DungeonMember.h"

#include <functional>

class CommonSlot;
class CustomTextMesh;
class AlphaValueAnimation;

/// A card that turns over and shows a member's reward.
class DungeonRewardCard : public Component {
public:
    using Action = std::function<void(Ref<DungeonRewardCard>)>;
    void Init(int index, Action onClick);
    /// `onOpened` is called when the card has turned over and shows the member's name.
    void Open(const DungeonRewardMember& member, Action onOpened);
    void Sparkle();
    int Index = 0;
    bool IsOpened = false;

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void ShowReward(const DungeonRewardMember& member);
    Routine Turn(Action onOpened);
    void OnClick() { OnClickAction(this); }

    Action OnClickAction;
    float rotationSpeed = 180; // degrees per second
    bool isEmptyReward = false;
    Ref<SceneObject> CardTrans, front, slotPos, fx;
    Ref<CommonSlot> slot;
    Ref<CustomTextMesh> textNickName, itemName;
    Ref<AlphaValueAnimation> charInfoAnim;
};
