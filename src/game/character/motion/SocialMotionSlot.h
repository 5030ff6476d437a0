#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
struct SocialMotionData;
enum class E_SOCIAL_MOTION_KIND : int;

/// LOCK: the player doesn't own the motion, or its kind isn't unlocked. BANED: the motion is for the other gender.
enum class E_SOCIALSLOT_STATE : int { OPEN = 0, EMPTY = 1, LOCK = 2, BANED = 3 };
/// Slots in windows, and bubbles over a character's head: FIELD_MAIN while the motion plays, FIELD_WAIT while the
/// character waits for a partner.
enum class E_SOCIALSLOT_TYPE : int {
    QUICK_SLOT = 0, INVENTORY_SLOT = 1, FIELD_MAIN = 2, EDIT_SLOT = 3, FIELD_WAIT = 4,
};

/// The icon of a social motion, in a window or over a character's head.
class SocialMotionSlot : public Component {
public:
    void Init(const SocialMotionData* data, E_SOCIALSLOT_STATE state, E_SOCIALSLOT_TYPE type,
              std::function<void()> click = {});
    const SocialMotionData* m_Data = nullptr;
    E_SOCIALSLOT_STATE m_eState{};
    E_SOCIALSLOT_TYPE m_eType{};
    int slotPage = 0;
    bool m_bEquip = false, m_bSelected = false;
    E_SOCIAL_MOTION_KIND m_eAcceptType{}; // the kind of motion that the slot accepts; NONE: all kinds

    void SetState(E_SOCIALSLOT_STATE state);
    void CheckBaned();                               // locks the slot if its motion is for the other gender
    void SetOwnerCid(int cid) { m_nOwnerCid = cid; } // only needed for a bubble
    std::string m_strState() const;                  // the state as a text to show
    bool bHoldOn() const;                            // whether the last press was a long one

    void PlaySpriteAnimation(float secondsAFrame);
    void StopSpriteAnimation();

    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void Repaint();
    void ShowIcon(int frame);
    const char* Background() const;

    std::function<void()> m_ClickEvent;
    int m_nOwnerCid = -1, shownFrame = 0;
    float m_fSpriteAniSpeed = 0; // 0 if the icon isn't animated
    double downAt = 0;

    Ref<Kit2dUIItem> m_btnIcon;
    Ref<Kit2dSprite> m_spriteMainIcon, m_spriteOptionState;
    Ref<Kit2dSlicedSprite> m_sprtieBackGround_Main;
    Ref<SceneObject> m_spriteIcon_Loop, m_spriteIcon_Duo, m_spriteMask, m_spriteEquip;
    Ref<CustomTextMesh> m_textDuoEffect, m_textName;
};
