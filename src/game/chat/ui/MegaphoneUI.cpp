/*
 * Takes a typed message and hands it to the megaphone item's consumer.
 */
#include "game/chat/ui/MegaphoneUI.h"

#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

COMPONENT(MegaphoneUI);

static constexpr int EmptyText = 269896;

void MegaphoneUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("inputText", inputText);
    f("okButton", okButton);
}

void MegaphoneUI::SetScreen(const OpenRequest& data) {
    // The request must carry a real item, since Send dereferences it.
    item = RequestAs<CreateData>(data).Get<std::shared_ptr<UserItemData>>("MEGAPHONE_ITEM");
    // Clears text left from an earlier opening.
    inputText->SetText("");
    okButton->Init(this, &MegaphoneUI::Send);
}

void MegaphoneUI::Send() {
    const std::string text = inputText->Text();
    // An empty message shows a notice and leaves the popup open, with the item unused.
    if (text.empty()) {
        OrvaneUIManager::YesPopup(EmptyText);
        return;
    }
    Close();
    item->ItemConsumer->Use(text);
}
