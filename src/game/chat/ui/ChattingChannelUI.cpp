/*
 * Lets the player pick a channel on a number pad. SetScreen starts from the current channel, and
 * the pad's Ok only stores and shows a number; okButton then passes the stored one to
 * OnInputEntered. The portrait variant runs the same setup, then enlarges the popup and keeps it
 * placed before the camera.
 */
#include "game/chat/ui/ChattingChannelUI.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/chat/ChattingUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/QuantityPickers.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(ChattingChannelUI);
COMPONENT(PortraitChattingChannelUI);

static constexpr int FirstChannel = 1;
static constexpr float PadInFront = 200, Enlarged = 1.9f;

void ChattingChannelUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("numberPadUI", numberPadUI);
    f("channelText", channelText);
    f("okButton", okButton);
}

void ChattingChannelUI::SetScreen(const OpenRequest&) {
    const auto choose = [this](int channel) {
        curChannel = channel;
        channelText->SetText(std::to_string(channel));
    };
    // Must come before Show, which starts the pad at curChannel.
    choose(BattleFieldUI::Instance()->m_ChattingUI->m_nCurrChannel);
    // Ok has to carry an int, or any_cast throws. Every other event closes the whole popup.
    numberPadUI->Init([=, this](NumberPadUI::Event event, const std::any& value) {
        if (event == NumberPadUI::Event::Ok) choose(std::any_cast<int>(value));
        else Close();
    });
    numberPadUI->Show(curChannel, FirstChannel, LastChannel);
    numberPadUI->SetActiveCloseButton(true);
    okButton->Init(this, [this] {
        if (OnInputEntered) OnInputEntered(curChannel);
    });
    auto& turned = OrvaneUIManager::Instance()->uiCamera->OnScreenExtentsChange;
    // SetScreen can run again on the same object, so the earlier subscription goes first and one
    // remains.
    turned.RemoveOwner(this);
    turned.Add(this, &ChattingChannelUI::OnScreenChanged);
}

void PortraitChattingChannelUI::SetScreen(const OpenRequest& data) {
    ChattingChannelUI::SetScreen(data);
    numberPadUI->SetActiveCloseButton(false);
    const Rect screen = OrvaneUIManager::Instance()->uiCamera->ScreenExtents();
    // The popup is scaled by 1.9, so the blind is sized smaller by that factor: a screen 19 wide
    // gives 10, which scales back to 19. The sprite takes pixels, the collider units.
    const Vector2 size = Vector2{screen.width, screen.height} / Enlarged;
    Object().SetLocalScale({Enlarged, Enlarged, 1});
    m_Blind->Get<Kit2dSprite>()->SetDimensions(size * PixelsPerUnit);
    m_Blind->Get<BoxCollider>()->size = {size.x, size.y, 0};
}

void PortraitChattingChannelUI::OnFrame() {
    const auto windows = OrvaneUIManager::Instance();
    const Vector3 eye = windows->uiCamera->Object().Position();
    const Vector3 at{eye.x, eye.y, windows->GetMaxZValueForNormalUI() - PadInFront};
    // Follows the camera in x and y, and writes the position only when it differs.
    if (Object().Position() != at) Object().SetPosition(at);
}
