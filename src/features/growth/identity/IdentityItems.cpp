#include "features/growth/identity/IdentityItems.h"

#include "game/Window.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/items/UserItemData.h"

static constexpr int ChangedText = 269541;

void CharacterNameChangeItem::SendRequest() {
    std::string name;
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
        OrvaneUIManager::YesPopup(RefusalTexts::NameTaken);
    }
}

void GenderChangeItem::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    if (isSuccess) OwnData().Gender = OwnData().Gender == GenderType::MALE ? GenderType::FEMALE : GenderType::MALE;
}
