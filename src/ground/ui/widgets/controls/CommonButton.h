#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <functional>
#include <string>
#include <vector>

class BoxCollider;
class CommonTextLayout;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
struct CommonButtonCreateData;
struct CommonButtonStyle;
enum class E_COMMON_BUTTON_DATA_TYPE : int;
enum class E_COMMON_BUTTON_STYLE : int;
enum class E_COMMON_TEXTLAYOUT_STYLE : int;

/// The standard button: a touch item, a background in one of the built-in styles, a caption and an icon. Except for the
/// icon, parts that the template doesn't name are searched for: the caption below the button's object, the others on
/// the object itself. Every part is optional.
class CommonButton : public Component, public ISlot {
public:
    E_COMMON_BUTTON_STYLE g_Style{999999}; // COMMON_NONE: keeps the template's sprite
    std::string blockedSprite;             // the sprite while the button is blocked
    Ref<Kit2dUIItem> m_btnButton;
    Ref<Kit2dSprite> m_spriteButton, m_sprite; // background and icon
    Ref<BoxCollider> m_collButton;
    Ref<CustomTextMesh> m_textName;
    Ref<CommonTextLayout> g_TextLayout;

    /// Sets the only click handler, which ends with `owner`. Also applies the style and unblocks the button.
    ///     view->okButton->Init(this, [this] { Close(); });
    void Init(Life owner, std::function<void()> onClick);
    void Init(Life owner, std::function<void(Ref<Kit2dUIItem>)> onClick);
    template <class T, class C, class... Params>
    void Init(T* owner, void (C::*method)(Params...)) {
        Init(owner, std::function<void(Params...)>([=](Params... params) { (owner->*method)(params...); }));
    }
    void InitWithObservable();
    void OnDestory(); // removes the handler

    void SetStyle(E_COMMON_BUTTON_STYLE style); // shows the normal sprite, even if blocked
    void SetStyle();
    /// A blocked button ignores touches. Some styles can't be blocked.
    void SetBlock(bool blocked);
    void SetBlock(); // applies the current state again
    void ChangeBlock() { SetBlock(!m_bBlocked); }
    void SetBlockDisplay(bool blocked); // changes only the look of the button, not whether it is blocked
    bool IsBlocked() const { return m_bBlocked; }

    void SetTextStyle(E_COMMON_TEXTLAYOUT_STYLE textStyle);
    void SetText(const std::string& text);
    void SetText(int textId);
    void SetIcon(const std::string& spriteName);
    void SetBackground(const std::string& spriteName);
    void SetActive(bool active);
    bool activeSelf() const;
    Vector2 GetAddSizeByBoxCollider();

    /// Places the button over a part of a text.
    void InitByData(const CommonButtonCreateData& data);
    E_COMMON_BUTTON_DATA_TYPE m_eInitType{4}; // NONE
    std::shared_ptr<const CommonButtonCreateData> m_CreateData;

    std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() override;
    void OnDestroyInPoolMng() override { OnDestory(); }

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void FindParts();
    bool TakeStyle(E_COMMON_BUTTON_STYLE style);
    const CommonButtonStyle* m_Style = nullptr;
    int m_OnClickEvent = 0, m_OnClickEvent_Item = 0; // ids of the handlers in the touch item
    std::string freeSprite;                          // the sprite that `blockedSprite` replaced
    bool m_bBlocked = false, partsFound = false;
};
