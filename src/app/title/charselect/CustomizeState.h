#pragma once
#include "engine/Observable.h"
#include "engine/SceneObject.h"
#include "ground/core/ValueSets.h"

#include <map>

class ChoiceButton;
class CommonButton;
class CustomInputText;
class GSObject;
class Kit2dUIScrollableArea;
class UICharacterBuildData;
struct CashShopData;

NAMED_ENUM(eCosmeticType, int, NONE = 0, FACE = 1, HAIR = 2, HAIR_COLOR = 3)

/// The choices for a new character, which are sent when it is created.
struct CustomizeStateViewData {
    using Styles = std::map<GenderType, std::vector<const CashShopData*>>;
    static CustomizeStateViewData& Choice();

    JobBaseType jobType{};
    GenderType genderType{};
    ReactiveProperty<uint8_t> faceType{uint8_t()}, hairType{uint8_t()}; // 0: none
    Styles defaultFaceDataList, defaultHairDataList;
    std::shared_ptr<UICharacterBuildData> buildData; // only visible in the CUSTOMIZE state
    Ref<SceneObject> modelTrans;
    bool newCharCreated = false; // result of the last request

    void Init(Subscriptions& dis);
    void SetData(JobBaseType job, GenderType gender); // with the job's default face and hair
    void Clear();
    std::shared_ptr<GSObject> Request(const std::string& name) const;
    /// The shop's rows for the default styles of the four base jobs.
    static Styles InitStyleList(eCosmeticType type);
};

/// A row with faces or hairstyles.
class StyleArea : public Component {
public:
    void Init(Subscriptions& dis);
    void SetData();
    void NameFields(Fields& f) override;

private:
    ReactiveProperty<uint8_t>& Chosen() const;
    void MarkChosen();
    void Scroll(int direction);

    eCosmeticType type{};
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<CommonButton> leftBtn, rightBtn;
    Ref<ChoiceButton> slotTemplate;
    std::vector<std::pair<Ref<ChoiceButton>, int>> slotList; // buttons and their style ids
};

/// The state in which the player chooses a face, a hairstyle and a name.
class CustomizeStateView : public Component {
public:
    Ref<CommonButton> createBtn;
    Ref<SceneObject> charModelTrans;

    void Init(Subscriptions& dis);
    void Show();
    void Hide() { Object().SetActive(false); }
    void NameFields(Fields& f) override;

private:
    void OnClickCreateCharacterButton();
    Ref<CustomInputText> inputTxt;
    Ref<StyleArea> faceTypeArea, hairTypeArea;
};
