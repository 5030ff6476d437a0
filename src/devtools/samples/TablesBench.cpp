/*
 * Fills the sample tables on request and shows them as text. The LoadDataSet action first runs the
 * sample's own loader, then reads the global tables, formats a line for each of the listed ones
 * and writes the lines to the list widget in one go. The list reference must be set before the
 * action is called.
 */
#include "devtools/samples/SampleDatabase.h"
#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

/// Loads the sample's tables and lists the rows of each.
class TablesBench : public Component {
public:
    Ref<CustomTextMesh> list;

    void NameFields(Fields& f) override {
        f("list", list);
        f.Action("LoadDataSet", &TablesBench::LoadDataSet);
    }
    void LoadDataSet() {
        using namespace SampleDatabase;
        SampleDatabase::LoadDataSet();
        // Built only after the load above, since each table is reached through a pointer that is
        // dereferenced here.
        const std::vector lines{Line("WORLD_MAP_GROUP", *WorldMapMaster), Line("EVENTPORTAL", *EventPortalMaster),
                                Line("MapInfoData", *MapInfoMaster),      Line("MOBARRANGE", *MonsterSpawnMaster),
                                Line("NpcData", *NpcDataList),            Line("NpcTalkData", *NpcTalk),
                                Line("MAPEVENT", *MapEventMaster)};
        list->SetText(Text::Join("\n", lines));
    }

private:
    template <class T>
    static std::string Line(std::string text, const std::vector<T>& rows) {
        // Rows numbered 1 and 2 in NpcData give "NpcData: 1 2"; an empty table gives just
        // "NpcData:".
        text += ":";
        for (const T& each : rows) text += " " + std::to_string(each.No);
        return text;
    }
};
COMPONENT(TablesBench);
