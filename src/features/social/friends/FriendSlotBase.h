#pragma once
#include "engine/Template.h"
#include "game/friends/FriendLists.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

class CustomTextMesh;
class Kit2dSprite;

/// Base class for rows of the friend window. Shows the player, and in some templates also whether they are online, or
/// when they were last online.
class FriendSlotBase : public Component {
public:
    virtual void Init(const Friend& Data);
    const Friend& Data() const { return m_FriendData; }
    void NameFields(Fields& f) override;

private:
    void OnDetailPopup();
    void UpdateOffLineMessage();

    Friend m_FriendData;
    Ref<SceneObject> onOffControl; // visible while the player is online
    Ref<CustomTextMesh> offLineMessage, m_textInfo;
    Ref<Kit2dSprite> jobIcon, m_spriteFace;
};

/// The rows of one tab.
template <std::derived_from<FriendSlotBase> Slot>
class FriendSlots {
public:
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<Slot> slotTemplate;
    std::vector<Ref<Slot>> list;

    void Add(const Friend& player) {
        list.push_back(Instantiate(slotTemplate, scrollArea->contentContainer));
        list.back()->Init(player);
    }
    void Remove(const Friend& player) {
        std::erase_if(list, [&](const Ref<Slot>& each) {
            if (each->Data()->m_nCid != player->m_nCid) return false;
            DoubleTap::OnRowsMovedUp(scrollArea->Object());
            Destroy(Ref(&each->Object()));
            return true;
        });
    }
    void Clear() {
        for (const Ref<Slot>& each : std::exchange(list, {}))
            if (each) Destroy(Ref(&each->Object()));
        scrollArea->SetValue(0);
    }
    void Show(const std::vector<Friend>& players) {
        Clear();
        for (const Friend& each : players) Add(each);
    }
    void NameFields(Fields& f) {
        f("scrollArea", scrollArea);
        f("slotTemplate", slotTemplate);
    }
};
