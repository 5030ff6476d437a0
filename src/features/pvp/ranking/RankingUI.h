#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class Kit2dUIToggleButtonGroup;
class RankingContentWindow;

/// The ranking window, with a tab and a panel for each ranking.
class RankingUI : public OrvaneUIPopup {
public:
    enum class eRankingType : int { Battle = 0, Guild = 1, MyRoom = 2, Costume = 3 }; // order of tabs and panels
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void OnChangeViewType(int index);
    void SetView();

    Ref<SceneObject> contentRoot;
    Ref<Kit2dUIToggleButtonGroup> tabGroups;
    std::vector<Ref<RankingContentWindow>> rankingUIList, uiList; // the templates, and the panels created from them
    eRankingType curRankingType = eRankingType::Battle;
};
