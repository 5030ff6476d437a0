#include "engine/Fields.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

/// Sets the names of the skill tree's tabs, which depend on the hero's job.
class SkillTreePageNameInfo : public Component {
public:
    struct NameList {
        std::vector<int> m_nLanguageTableId; // a text id for each tab
        void NameFields(Fields& f) { f("m_nLanguageTableId", m_nLanguageTableId); }
    };

    void NameFields(Fields& f) override {
        f("m_NameList", m_NameList);
        f.Optional("m_ButtonGroup", m_ButtonGroup);
    }

    void OnStart() override {
        const auto own = FindOwnData();
        if (!m_ButtonGroup || !own || static_cast<size_t>(own->Job()) >= m_NameList.size()) return;
        for (int tab = 0; const int text : m_NameList[static_cast<size_t>(own->Job())].m_nLanguageTableId)
            m_ButtonGroup->SetText(tab++, text);
    }

private:
    std::vector<NameList> m_NameList; // by job
    Ref<Kit2dUIToggleButtonGroup> m_ButtonGroup;
};

COMPONENT(SkillTreePageNameInfo);
