/*
 * Defines what two kinds of item do when used: one renames the hero, the other switches the hero's
 * gender. The replies' contents aren't read; on success the local data is changed to match, from
 * the name in the context or the present gender.
 */
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

/// The context contains the new name.
class CharacterNameChangeItem : public ItemConsumer {
public:
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

class GenderChangeItem : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

ITEM_CONSUMER(CHANGE_NAME_ITEM, CharacterNameChangeItem);
ITEM_CONSUMER(GENDER_CHANGE_ITEM, GenderChangeItem);

static constexpr int ChangedText = 269541;

void CharacterNameChangeItem::SendRequest() {
    std::string name;
    // The name must be in the context before the item is used, as NameChangePopup arranges.
    Context.Get(ContextType::NEW_NAME, name);
    Ask(Keys({{"1", baseItem->m_nNo}, {"3", name}}));
}

void CharacterNameChangeItem::OnReceieve(bool isSuccess, const Reply&, const ResultCode* code) {
    std::string name;
    Context.Get(ContextType::NEW_NAME, name);
    if (isSuccess) {
        CharacterManager::Instance()->ChangeName(OwnData().CID, name);
        TellBriefly(ChangedText);
    } else if (code == ResultCode::ALREADY_EXISTS) {
        // Other refusals get no message here.
        OrvaneUIManager::YesPopup(RefusalTexts::NameTaken);
    }
}

void GenderChangeItem::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    // Flips the stored value, so it must run exactly once for each success; a second run would
    // restore the old gender.
    if (isSuccess) OwnData().Gender = OwnData().Gender == GenderType::MALE ? GenderType::FEMALE : GenderType::MALE;
}
