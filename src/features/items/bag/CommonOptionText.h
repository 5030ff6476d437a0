#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

class CustomTextMesh;
class StyleView;
struct BasicOptionData;

/// A row that compares two values: a title, the old value, and the new value in a colour that shows the change. Uses
/// Kit/OptionText.
class CommonOptionText : public Component {
public:
    // None: the comparison of the two values decides
    NAMED_MEMBER_ENUM(eTextType, int, None, Upgrade, Downgrade, Normal, OptionChanger)
    enum class eFloatType : int { Normal, Pecent };

    void Init(const std::string& title, int option1, int option2, const std::string& optionEnding = {});
    void Init(const std::string& title, float option1, float option2, eFloatType type);
    void Init(const std::string& title, const std::string& option);                  // without an old value
    // for an option that replaces another
    void Init(const BasicOptionData& prevOption, const BasicOptionData& nextOption);

    eTextType TextType() const { return textType; }
    void SetTextType(eTextType type);
    void SetActive(bool on);
    float GetHeight();

    void NameFields(Fields& f) override;

private:
    struct View {
        Ref<CustomTextMesh> titleName, beforeOptionTMesh, afterOptionTMesh, titleName2;
        Ref<SceneObject> arrowGO;
        void NameFields(Fields& f);
    };
    void Show(View& view, const std::string& title, const std::string& before, const std::string& after);
    void SetTextColor();

    Color upgradeOptionColor{0.465f, 0.96f, 0.04f, 1}, downgradeOptionColor{1, 0, 0, 1}, normalOptionColor{1, 1, 1, 1};
    eTextType textType = eTextType::None;
    Ref<StyleView> styleView;
    View one, two, *currView = &one;
    int64_t beforeNum = 0, afterNum = 0; // fractions are stored as hundredths
};
