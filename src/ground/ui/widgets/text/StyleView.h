#pragma once
#include "engine/Component.h"

#include <vector>

/// Shows one of several objects, each with a different style.
class StyleView : public Component {
public:
    int m_nCurrStyle = 0;
    std::vector<Ref<SceneObject>> m_StyleList; // entries may be null

    /// Hides all except the current one.
    void Init();
    /// Ignores an invalid index and, unless `bForced` is set, the current one.
    void ChangeStyle(int nStyle, bool bForced = false);
    void ChangeStyle(bool bStyle, bool bForced = false) { ChangeStyle(bStyle ? 1 : 0, bForced); }

    void NameFields(Fields& f) override;

private:
    void Show(int style, bool on);
};
