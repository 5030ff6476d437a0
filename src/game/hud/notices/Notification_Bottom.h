#pragma once
#include "game/hud/notices/NotificationBase.h"

class BoxCollider;
class CommonSlot;
class Kit2dSprite;
class Kit2dUIItem;
class UserCharacterData;
struct ItemGameData;

/// Announces a new pet, or an item that is better than the worn one, and offers to open the bag.
class Notification_Bottom : public NotificationBase {
public:
    struct ItemSpec {
        std::string optionName; // the stat that is compared
        int increasement = 0, itemOptionValue = 0;
    };
    static bool CheckEquipable(const ItemGameData& item, const UserCharacterData& wearer);
    static ItemSpec GetItemSpec(const ItemGameData& item, const UserCharacterData& wearer);
    /// Whether to announce an item. Forced notices skip this check.
    static bool IsWorthTelling(const ItemGameData& item, const UserCharacterData& wearer);

    void Init() override;
    void TestDisplay(NotificationInfo info) { SetDetailDisplay(info); }
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void OnAlarmBoxActivate() override { MoveAlarmPos(); }
    void SetDetailDisplay(NotificationInfo& info) override;
    void MoveAlarmPos();
    bool ShowItem(int id, bool forced);
    bool ShowPet(int id);
    void ShowName(const std::string& name, bool withVariation);
    void ShowEquipmentItemInfo(const ItemSpec& spec);
    void CheckTextSizeAndProcess(const NotificationInfo& info);
    Routine scrollTextCoroutine(float time, float left, float width);
    void OpenInventory();

    Ref<Kit2dUIItem> yesButton;
    Ref<CommonSlot> slot;
    Ref<CustomTextMesh> notiCopyTMesh, variationTMesh;
    Ref<Kit2dSprite> variationArrowSprite;
    Ref<SceneObject> slotPos, variationGO, topOrgPosition, middleOrgPosition, orgTextContainer, copyTextContainer;
    Ref<BoxCollider> textAreaBox;
    float scrollSpeed = 0.05f; // per frame
    float uprightLift = 0;     // how far the box moves up in portrait, to be above the hero, the chat and the joystick
    Routine scrolling;
};
