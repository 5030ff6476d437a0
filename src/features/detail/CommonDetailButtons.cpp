#include "engine/Format.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/detail/CommonDetail.h"
#include "features/detail/TokenPrice.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/ui/framework/layout/GrowsUpright.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/Notices.h"

#include <ranges>

using enum CommonDetailButtonSetting::ButtonType;
using enum CommonDetailButtonSetting::ColorType;

// Settings.

int CommonDetailViewSetting::AddButton(bool isAnchoredOnLeft, ButtonType type, bool enabled, std::string label,
                                       std::any userData) {
    buttonList.push_back({isAnchoredOnLeft, type, Yellow, enabled, std::move(label), {}, nullptr, std::move(userData)});
    return static_cast<int>(buttonList.size()) - 1;
}

int CommonDetailViewSetting::AddPinkButton(bool isAnchoredOnLeft, ButtonType type, bool enabled, std::string label,
                                           std::any userData) {
    const int index = AddButton(isAnchoredOnLeft, type, enabled, std::move(label), std::move(userData));
    buttonList.back().colorType = Pink;
    return index;
}

int CommonDetailViewSetting::AddButton(bool isAnchoredOnLeft, bool enabled, const GiftType* priceType, int price,
                                       std::string label, std::any userData) {
    const int index = AddButton(isAnchoredOnLeft, Price, enabled, Format("{0:n0}", price), std::move(userData));
    buttonList.back().val2 = std::move(label);
    buttonList.back().priceType = priceType;
    return index;
}

static const char* Padlock(bool isLocked) { return isLocked ? "c_icon_33" : "c_icon_34"; }

int CommonDetailViewSetting::AddLock(bool isLocked, std::any userData) {
    return AddButton(false, Icon, isLocked, Padlock(isLocked), std::move(userData));
}

void CommonDetailViewSetting::SetPosition(Vector3 worldPoint) {
    SetPositionWithOverWriteZ(worldPoint);
    position.z = 0;
}

void CommonDetailViewSetting::SetPositionWithOverWriteZ(Vector3 worldPoint) {
    position = CommonDetail::Instance()->Object().Matrix().Inverse().Point(worldPoint);
    isFirstPart = false;
}

// Buttons.

namespace {

void SetLook(CommonButton& button, bool enabled) {
    button.SetStyle(enabled ? E_COMMON_BUTTON_STYLE::COMMON_YES : E_COMMON_BUTTON_STYLE::COMMON_NO);
}

template <class T>
Ref<T> Next(std::vector<Ref<T>>& pool, size_t& used, Ref<T> original, Ref<SceneObject> row) {
    if (used == pool.size()) pool.push_back(Instantiate(original, row));
    SceneObject& object = pool[used]->Object();
    object.SetParent(row, false);
    object.SetChildIndex(row->ChildCount() - 1);
    object.SetActive(true);
    return pool[used++];
}

template <class T>
void Park(const std::vector<Ref<T>>& pool, size_t used, Ref<SceneObject> lot) {
    for (; used < pool.size(); used++) {
        pool[used]->Object().SetActive(false);
        pool[used]->Object().SetParent(lot, false);
    }
}

} // namespace

void CommonDetail::ApplyViewSetting(const CommonDetailHandler& handler) {
    userCustomButtonList.clear();
    closeButton->Object().SetActive(lastViewSetting.hasCloseButton);
    size_t texts = 0, icons = 0, prices = 0;
    for (const CommonDetailButtonSetting& wanted : lastViewSetting.buttonList) {
        const auto onClick = [handler, userData = wanted.userData] {
            if (handler) handler(CommonDetailEvent::GetMainEvent(userData));
        };
        CommonDetailButtonHandle button{wanted.type};
        const auto row = wanted.isAnchoredOnLeft ? leftAnchor : rightAnchor;
        if (wanted.type == Price) {
            button.tbutton = Next(priceButtonList, prices, priceButton, row);
            button.tbutton->Init(wanted.priceType, wanted.val1, wanted.val2);
            button.tbutton->onClick = onClick;
            button.UIItem = button.tbutton->UIItem();
        } else {
            const bool isText = wanted.type == Text;
            button.cbutton =
                isText ? Next(bigButtonList, texts, bigButton, row) : Next(smallButtonList, icons, smallButton, row);
            button.cbutton->Init(this, std::function<void()>(onClick));
            SetLook(*button.cbutton, wanted.enabled);
            if (wanted.colorType == Pink) button.cbutton->SetBackground("c_btn_4");
            button.SetLabelValue(wanted.val1);
            if (isText)
                button.cbutton->m_textName->SetOutlineColor(wanted.colorType == Pink ? Color32{157, 28, 46}
                                                                                     : Color32{149, 108, 28});
            button.UIItem = button.cbutton->m_btnButton;
        }
        userCustomButtonList.push_back(button);
    }
    Park(bigButtonList, texts, unusedButtonRoot);
    Park(smallButtonList, icons, unusedButtonRoot);
    Park(priceButtonList, prices, unusedButtonRoot);
}

/// The component that enlarges the window behind the panel in portrait; null if the window has none. Skips popups
/// without this component, such as the confirmation that opened the panel.
static Ref<GrowsUpright> GrowthOfTopWindow() {
    for (const auto& open : OrvaneUIManager::Instance()->ItemList(UIPriorType::normal) | std::views::reverse) {
        if (!open || open->DeactivateIntentionally || !open->IsActive()) continue;
        const auto growth = open->Object().Get<GrowsUpright>();
        if (growth || open->UIType->category == eUICategory::WINDOW) return growth;
    }
    return nullptr;
}

void CommonDetail::StandBeforeTopWindow() {
    grownWindow = GrowthOfTopWindow();
    OnChangeTopPositionZ();
}

// The window's scale changes when the player opens or closes the chat in portrait.
void CommonDetail::OnLateFrame() {
    if (grownWindow && grownWindow->Scale() != windowScale) OnChangeTopPositionZ();
}

// Places the panel in front of the top window, but behind popups opened over it.
void CommonDetail::OnChangeTopPositionZ() {
    constexpr float upperPart = 154 / PixelsPerUnit; // height of the upper part's centre, in a window with two parts
    windowScale = grownWindow ? grownWindow->Scale() : 1;
    Vector3 at = lastViewSetting.position;
    if (windowScale != 1 && lastViewSetting.isFirstPart) at = {0, upperPart * windowScale, at.z};
    const float scale = windowScale != 1 && lastViewSetting.hasCloseButton ? GrowOutwards(at) : windowScale;
    root->SetLocalScale({scale, scale, 1});
    const float z = at.z + OrvaneUIManager::Instance()->GetTopPositionZ() + 50;
    root->SetLocalPosition({at.x, at.y, z});
    maskObject->SetLocalPosition({0, 0, z + 0.1f});
}

/// In portrait, the panel is scaled larger than the window's parts, to keep its small text readable. It may extend
/// beyond the window's edge, but doesn't cover the window's other part, and stays on the screen.
float CommonDetail::GrowOutwards(Vector3& at) const {
    constexpr float growth = 1.25f, aboveOrigin = 17 / PixelsPerUnit;
    constexpr Vector2 half = Vector2{212, 206} / PixelsPerUnit;
    const Rect screen = Kit2dCamera::OfUI()->UISafeAreaExtents();
    // edge of the window's other part
    const float inner = std::fabs(at.y + aboveOrigin * windowScale) - half.y * windowScale;
    const float scale = std::clamp((screen.height / 2 - inner) / (2 * half.y), windowScale, windowScale * growth);
    const float outwards = half.y * (scale - windowScale);
    const Vector2 middle{at.x, at.y + aboveOrigin * windowScale + (at.y > 0 ? outwards : -outwards)};
    const Vector2 center = CenterOf(screen) - Object().Position().XY();
    const auto within = [](float wanted, float from, float room) {
        return std::clamp(wanted, from - std::max(room, 0.f), from + std::max(room, 0.f));
    };
    at.x = within(middle.x, center.x, screen.width / 2 - half.x * scale);
    at.y = within(middle.y, center.y, screen.height / 2 - half.y * scale) - aboveOrigin * scale;
    return scale;
}

CommonDetailButtonHandle CommonDetail::GetButtonHandle(int index) const {
    const bool exists = index >= 0 && index < std::ssize(userCustomButtonList);
    return exists ? userCustomButtonList[static_cast<size_t>(index)] : CommonDetailButtonHandle{};
}

const CommonDetailButtonHandle& CommonDetailButtonHandle::SetEnable(bool enabled) const {
    if (cbutton) SetLook(*cbutton, enabled);
    return *this;
}

const CommonDetailButtonHandle& CommonDetailButtonHandle::SetLabelValue(const std::string& value) const {
    if (tbutton) tbutton->SetLabel(value);
    else if (cbutton && buttonType == Icon) cbutton->SetIcon(value);
    else if (cbutton) cbutton->SetText(value);
    return *this;
}

const CommonDetailButtonHandle& CommonDetailButtonHandle::SetTokenType(const GiftType* priceType) const {
    if (tbutton) tbutton->SetToken(priceType);
    return *this;
}

const CommonDetailButtonHandle& CommonDetailButtonHandle::SetPrice(int price) const {
    if (tbutton) tbutton->SetPrice(Format("{0:n0}", price));
    return *this;
}

void CommonDetailButtonHandle::SetLocked(bool isLocked) const {
    constexpr int lockedText = 262517, unlockedText = 262518;
    SetLabelValue(Padlock(isLocked)).SetEnable(isLocked);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_LOCK);
    TellInField(isLocked ? lockedText : unlockedText);
}
