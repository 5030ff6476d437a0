#pragma once
#include "features/gacha/info/GachaProbabilityInfo.h"
#include "ground/core/ValueSets.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/controls/Dropdown.h"

class CustomTextMesh;
class Kit2dSprite;

/// A job in the list of jobs to show the odds for.
class JobDropDownItem : public DropdownItem<JobBaseType> {
public:
    Ref<CustomTextMesh> _title;
    void OnAfterSetData() override;
    void NameFields(Fields& f) override;
};

/// The odds of one grade: its sprite and the percentage.
class ProbabilityListContentItem : public Component, public IWrapContentChild<std::pair<std::string, std::string>> {
public:
    Ref<Kit2dSprite> _sprite;
    Ref<CustomTextMesh> _text;
    void SetData(const std::pair<std::string, std::string>& row) override;
    void NameFields(Fields& f) override;
};

/// The odds of one kind of goods, in total and by grade.
class ProbabilityListContent : public Component {
public:
    Ref<CustomTextMesh> _totalProbabilityText;
    Ref<WrapContent> _wrapContent; // may be null
    void Show(const GachaProbabilityInfo& info, GachaProbabilityInfo::WeightInfo::Kind kind);
    void NameFields(Fields& f) override;

private:
    IWrapContentHelper<ProbabilityListContentItem, std::pair<std::string, std::string>> helper;
};

/// The possible prizes of a gacha draw and their odds, for any job, with or without the bonus. Open it with
/// CommonUtil::OpenProbabilityDetail.
class GachaProbabilityUI : public OrvaneUIPopup {
public:
    Ref<Dropdown> _jobDropDown;
    Ref<CustomTextMesh> _selectedJobText, mainProbListLabelText;
    Ref<ProbabilityListContent> _equipProbabilityListContent, _petProbabilityListContent, _etcProbabilityListContent;
    Ref<SceneObject> sideProbabilityListRoot, bonusButton;
    Ref<Kit2dUIToggleButton> _bonusToggle;

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void OnDropdownSelected(int index);
    void OnBonusToggle(bool value);
    void OnDetailButtonClicked();
    void Search();
    void ResponseGachaProbabilityInfo(GachaProbabilityInfo info);
    void EndLoading();

    RequestGuard guard;
    std::vector<JobBaseType> _jobs;
    JobBaseType _selectedJobType{};
    int _requestItemID = 0;
    bool _isBonus = false, isLoading = false, isOutdated = false; // isLoading, isOutdated: state of the current request
    std::shared_ptr<const GachaProbabilityInfo> _currentProbabilityInfo;
};
