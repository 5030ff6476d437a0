#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class CommonSlot;
class CustomTextMesh;
class Kit2dUIItem;

/// A letter in the mailbox's list: its gift, who sent it, what it says, how long it stays, and the button that takes
/// it.
class MailSlot : public Component {
public:
    using SelectSlotDelegate = std::function<void(const GiftData&)>;
    void Init(const GiftData& letter, SelectSlotDelegate action);
    const GiftData& Data() const { return letter; }

    static std::string GiftLine(const GiftData& gift); // empty for what has none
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
