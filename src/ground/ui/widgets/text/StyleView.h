#pragma once
#include "engine/Component.h"

#include <vector>

/// Shows one of several prepared looks.
class StyleView : public Component {
public:
    int m_nCurrStyle = 0;
    std::vector<Ref<SceneObject>> m_StyleList; // an entry may be empty

    /// Hides all but the current one.
    void Init();
    /// An index outside the list changes nothing; unless forced, neither does the current one.
    void ChangeStyle(int nStyle, bool bForced = false);
    void ChangeStyle(bool bStyle, bool bForced = false) { ChangeStyle(bStyle ? 1 : 0, bForced); }

    void NameFields(Fields& f) override;

private:
    void Show(int style, bool on);
};
