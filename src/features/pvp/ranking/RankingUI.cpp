/*
 * Creates one panel from each template at wake and shows a single one at a time. A tab index, a
 * position in uiList and an eRankingType value are the same number, so their orders must match.
 */
#include "features/pvp/ranking/RankingUI.h"

#include "engine/Template.h"
#include "features/pvp/ranking/RankingContentWindow.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

COMPONENT(RankingUI);

void RankingUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("contentRoot", contentRoot);
    f("tabGroups", tabGroups);
    f("rankingUIList", rankingUIList);
}

void RankingUI::OnWake() {
    tabGroups->OnChange.Add(this, [this](auto&& group) { OnChangeViewType(group->SelectedIndex()); });
    for (const auto& panel : rankingUIList) {
        uiList.push_back(Instantiate(panel, contentRoot));
        uiList.back()->Init();
        // After the first push_back the size is 1, so only the first panel starts active.
        uiList.back()->Object().SetActive(uiList.size() == 1);
    }
    const auto contents = CustomConfig::ContentsActivationSetting();
    // Only the tab is hidden here. Its panel stays in uiList, so the indexes don't shift.
    if (!contents || !contents->OpenCostumeBook() || Project::ContainProjectType(ProjectType::Castor_Global))
        tabGroups->ToggleBtns().at(static_cast<size_t>(eRankingType::Costume))->Object().SetActive(false);
}

void RankingUI::OnChangeViewType(int index) {
    if (index < 0 || index > static_cast<int>(eRankingType::Costume)) return;
    // The exchange stores the new type and returns the old one, so choosing the current tab again
    // does nothing.
    if (std::exchange(curRankingType, eRankingType{index}) != eRankingType{index}) SetView();
}

void RankingUI::SetView() {
    for (size_t i = 0; i < uiList.size(); i++) {
        const bool isShown = i == static_cast<size_t>(curRankingType);
        uiList[i]->Object().SetActive(isShown);
        if (isShown) uiList[i]->Activate();
        else uiList[i]->DeActivate();
    }
}
