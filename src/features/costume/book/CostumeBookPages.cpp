/*
 * Turns the catalogue's sets into display lists that mark which pieces are registered. The
 * constructor computes the lists of the grade tabs and of MY into one map, and Page only looks
 * them up, so a look registered later needs a new object to show up. Searches build their list on
 * demand through the same MakeRenderList.
 */
#include "features/costume/book/CostumeBookPages.h"

#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/texts/cText.h"
#include "user/account/CostumeBookService.h"

using enum MainBtnType;

E_COSTUME_GRADE CostumeBookPages::GradeOf(MainBtnType tab) {
    return tab == NONE || tab == MY ? E_COSTUME_GRADE::ALL : E_COSTUME_GRADE{static_cast<uint8_t>(tab)};
}

CostumeBookPages::CostumeBookPages(Looks looks) : registered(std::move(looks)) {
    for (const MainBtnType tab : {NORMAL, PREMIUM, LIMIT})
        for (const int category : Categories(tab))
            pages[{tab, category}] = MakeRenderList(catalogue.GetSetListByCategory(GradeOf(tab), category));
    using enum E_COSTUME_GRADE;
    for (const E_COSTUME_GRADE grade :
         {E_COSTUME_GRADE::NORMAL, E_COSTUME_GRADE::PREMIUM, E_COSTUME_GRADE::LIMIT, ALL}) {
        // A std::set, because several registered looks can belong to one book set, which must be
        // listed just once.
        std::set<int> sets;
        for (const auto& [key, look] : registered)
            sets.insert(catalogue.GetBookIdByAppearIdAndGrade(look.appearId, ItemBaseType{look.itemType}, grade));
        pages[{MY, static_cast<int>(grade)}] = MakeRenderList(catalogue.GetSetListByGradeContains(grade, sets));
    }
}

const RenderInfo& CostumeBookPages::Page(MainBtnType tab, int category) const {
    // Static, so that the returned reference stays valid when no page is found.
    static const RenderInfo none;
    const auto found = pages.find({tab, category});
    return found != pages.end() ? found->second : none;
}

const CostumeData* CostumeBookPages::Registered(const ItemGameData& item) const {
    const auto found = registered.find(CostumeBookService::AppearKey(item.m_nItemAppear, item.m_nItemType));
    return found != registered.end() ? &found->second : nullptr;
}

RenderInfo CostumeBookPages::MakeRenderList(const CostumeCatalogue::Sets& sets) const {
    RenderInfo info;
    for (const auto& set : sets) {
        if (set.empty()) continue;
        SetSlotInfo& slot = info.setInfo.emplace_back(cText::GetText(set[0]->book_set_id));
        for (const ItemGameData* item : set) {
            const bool possessed = Registered(*item) != nullptr;
            slot.pieces.push_back({item, possessed});
            // A bool adds 0 or 1: a set of three pieces with two registered adds 2 here and 3 to
            // maxCnt.
            info.possesCnt += possessed;
            info.maxCnt++;
        }
    }
    return info;
}
