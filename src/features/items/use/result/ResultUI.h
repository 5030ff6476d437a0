#pragma once
#include "features/items/improve/CommonResultPopup.h"

class CommonSlot;
class UserItemData;
class UserPetData;

/// Shows the result of an operation on an item. The request's screen determines which part of the template is shown.
class ResultUI : public OrvaneUIControl {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OnClickCloseButton();
    std::shared_ptr<Game_Popup_Common_Result> currCreateData;
    Ref<SceneObject> itemDyeingUIPrefab, itemTreasureBoxUIPrefab; // the first may be null
    Ref<SceneObject> place, shown;
};

/// The contents of a treasure box.
struct stTreasureBoxResultData {
    int m_nType = 0;
    std::shared_ptr<UserItemData> m_ItemData; // the box contained either this item or a pet
    std::shared_ptr<UserPetData> m_PetData;
    bool m_bFull = false; // the bag was full, so the item or pet was sent by mail
};

struct Game_Popup_Common_Result_ItemTreasureBox : Game_Popup_Common_Result {
    Game_Popup_Common_Result_ItemTreasureBox(stTreasureBoxResultData result, PopupAction onClose);
    stTreasureBoxResultData m_ResultData;
};

class TreasureBoxResult : public OrvaneUIBase {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    Ref<CommonSlot> slot;
    Ref<SceneObject> slotPlace, mailedText;
    Ref<CustomTextMesh> nameText;
};
