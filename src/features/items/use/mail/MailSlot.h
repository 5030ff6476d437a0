#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class CommonSlot;
class CustomTextMesh;
class Kit2dUIItem;

/// A row of the mailbox: the letter's gift, sender, text and remaining time, and the button to take the gift.
class MailSlot : public Component {
public:
    using SelectSlotDelegate = std::function<void(const GiftData&)>;
    void Init(const GiftData& letter, SelectSlotDelegate action);
    const GiftData& Data() const { return letter; }

    static std::string GiftLine(const GiftData& gift); // a description of the gift; empty if there is nothing to say
    static std::string TimeLeft(int64_t milliseconds);

    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> senderName, contents, remainTime, giftLine;
    Ref<Kit2dUIItem> receiveButton;
    Ref<SceneObject> slotPlace;
    Ref<CommonSlot> slot;
    GiftData letter;
    SelectSlotDelegate SelectSlotAction;
};
