#pragma once
#include "engine/Component.h"

#include <functional>

class CommonSlot;
class CustomTextMesh;
struct DungeonData;

/// A row in the list of party dungeons (Dungeon/DungeonLine): its requirements, and up to five of its rewards.
class DungeonSlotTemplate2 : public Component {
public:
    using Clicked = std::function<void(Ref<DungeonSlotTemplate2>)>;
    void Init(Clicked onClicked);
    void ShowData(const DungeonData& data);
    void ShowLock(); // visible while the player's level is too low
    const DungeonData* showingData = nullptr;

    void Select() { SelectGO->SetActive(true); }
    void Deselect() { SelectGO->SetActive(false); }
    void Hide() { Object().SetActive(false); }
    void NameFields(Fields& f) override;

private:
    void ShowRewards();
    /// Returns false if the gift can't be shown.
    static bool SetSlot(CommonSlot& slot, int giftType, int id);
    void OnClicked();
    void OnClickItemList();
    void OnClickDetailInfo();

    Ref<CustomTextMesh> TitleName, RecomAttackName, RecomPotionCnt, LockedText;
    Ref<SceneObject> SelectGO, LockedGO, showDetailBtn;
    std::vector<Ref<SceneObject>> slotPos;
    std::vector<Ref<CommonSlot>> slots;
    Clicked onClicked;
};
