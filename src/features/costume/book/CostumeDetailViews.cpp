/*
 * Fills the costume page of the detail panel from an item's description, options and book data,
 * and formats the points a registration gives; the registration popup uses the same format.
 */
#include "features/costume/book/CostumeDetailViews.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/items/UserItemData.h"

COMPONENT(Item_Detail_Costume_Info);
COMPONENT(Item_Detail_Costume_Set);

void Item_Detail_Costume_Info::NameFields(Fields& f) {
    f("DefaultOption", DefaultOption);
    f("bookRegistInfoRoot", bookRegistInfoRoot);
    f("decoPointText", decoPointText);
}

void Item_Detail_Costume_Info::Init(std::shared_ptr<UserItemData> item) {
    const ItemGameData& kind = *item->m_Data;
    std::string text = kind.m_strDescription + "\n";
    // Invalid options are left out; the others each get a line of their own below the description,
    // in blue and with a plus sign.
    for (const BasicOptionData& option : item->m_BasicOptionDataList)
        if (option.IsValidOption())
            text += GameObjectUtils::ColorForm("+" + option.m_strOption(), HexColor::Detail_Blue) + "\n";
    DefaultOption->SetText(text);

    // Needs both the costume book to be switched on and the item to have a book category above 0.
    bookRegistInfoRoot->SetActive(CustomConfig::ContentsActivationSetting()->OpenCostumeBook() &&
                                  kind.book_category > 0);
    decoPointText->SetText(CostumeScoreRange(kind));
}

std::string CostumeScoreRange(const ItemGameData& costume) {
    const int least = costume.book_score_min, most = costume.book_score_max;
    // Equal bounds give a single number: 20 and 20 become "20", while 20 and 35 become "20 ~ 35".
    return least == most ? Format("{0:n0}", least) : Format("{0:n0} ~ {1:n0}", least, most);
}
