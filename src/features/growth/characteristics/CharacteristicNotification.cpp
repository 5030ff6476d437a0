/*
 * Shows a notification's text in white and moves the icon to suit the text's width; without a text
 * mesh it does nothing, and without an icon it sets the text alone.
 */
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/hud/notices/NotificationBase.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

/// A notification with an icon to the left of its text, centred together.
class CharacteristicNotification : public NotificationBase {
public:
    Ref<Kit2dSprite> alarmIcon;

    void NameFields(Fields& f) override {
        NotificationBase::NameFields(f);
        f.Optional("alarmIcon", alarmIcon);
    }

protected:
    void SetDetailDisplay(NotificationInfo& info) override {
        if (!alarmTMesh) return;
        alarmTMesh->SetText(info.text1);
        alarmTMesh->SetColor({1, 1, 1, 1});
        if (!alarmIcon) return;
        const Vector3 at = alarmIcon->Object().LocalPosition();
        // Has to follow SetText, as it measures the new text. An icon 20 wide and a text 100 wide
        // give 120, so the icon goes to x = -61.
        const float both = alarmIcon->GetBounds().Size().x + alarmTMesh->GetTextWidth();
        alarmIcon->Object().SetLocalPosition({-(both * 0.5f + 1), at.y, at.z});
    }
};

COMPONENT(CharacteristicNotification);
