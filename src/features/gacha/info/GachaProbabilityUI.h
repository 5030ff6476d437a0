#pragma once
#include "features/gacha/info/GachaProbabilityInfo.h"
#include "ground/core/ValueSets.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/controls/Dropdown.h"

class CustomTextMesh;
class Kit2dSprite;

/// A job to look the odds up for.
class JobDropDownItem : public DropdownItem<JobBaseType> {
public:
    Ref<CustomTextMesh> _title;
    void OnAfterSetData() override;
    void NameFields(Fields& f) override;
};

/// How likely a grade is: its sprite and the percentage.
class ProbabilityListContentItem : public Component, public IWrapContentChild<std::pair<std::string, std::string>> {
public:
    Ref<Kit2dSprite> _sprite;
    Ref<CustomTextMesh> _text;
    void SetData(const std::pair<std::string, std::string>& row) override;
    void NameFields(Fields& f) override;
};

/// The odds of one kind of goods, as a whole and by grade.
class ProbabilityListContent : public Component {
public:
    Ref<CustomTextMesh> _totalProbabilityText;
    Ref<WrapContent> _wrapContent; // may be absent
    void Show(const GachaProbabilityInfo& info, GachaProbabilityInfo::WeightInfo::Kind kind);
    void NameFields(Fields& f) override;

private:
    IWrapContentHelper<ProbabilityListContentItem, std::pair<std::string, std::string>> helper;
};

/// What a draw can give, and how likely: for any job, with and without the bonus. CommonUtil::OpenProbabilityDetail
/// opens it.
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
    bool _isBonus = false, isLoading = false, isOutdated = false; // the answer that is awaited
    std::shared_ptr<const GachaProbabilityInfo> _currentProbabilityInfo;
};
