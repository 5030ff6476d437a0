/*
 * Sets up the furniture tools side by side and feeds them from one set of controls. OnStart
 * creates them on child objects, OnFrame passes the chosen layer on, and Refresh reloads the
 * tables of both tools and lists their chains as text.
 */
#include "devtools/furniture/OrvaneFurnitureBatchSimulator.h"
#include "devtools/furniture/OrvaneFurnitureCreator.h"
#include "devtools/samples/SampleDatabase.h"
#include "engine/Fields.h"
#include "engine/Text.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

/// Starts the simulator and the creator with the sample's furniture, and shows how each of them groups footprints. A
/// second grid represents a floor of a real house.
class FurnitureBench : public Component {
public:
    HousingLayerType layer = HousingLayerType::MidFloor;
    Ref<CustomTextMesh> groups;
    Ref<SceneObject> houseFloor;

    void NameFields(Fields& f) override {
        f("layer", layer);
        f("groups", groups);
        f("houseFloor", houseFloor);
        f.Action("Refresh", &FurnitureBench::Refresh);
    }
    // The simulator must be initialised before the house grid, which borrows its arranger. Both
    // grids therefore mark the same free cells, and only their positions differ.
    void OnStart() override {
        simulator = Make<OrvaneFurnitureBatchSimulator>();
        simulator->Init(SampleDatabase::MapDatabase());
        creator = Make<OrvaneFurnitureCreator>();
        creator->Init(SampleDatabase::MapDatabase());
        house = Make<FurnitureLayerATRShower>();
        house->Init(houseFloor, simulator->GetArrangingManager(), simulator->GetArrangingManager()->Width());
    }
    void OnFrame() override {
        // Repeated each frame, so a change in the panel takes effect without a handler and
        // overrides a layer set elsewhere.
        simulator->SetShowingLayer(layer);
        house->showingLayer = layer;
    }
    void Refresh() {
        simulator->RefreshFurnitureData();
        creator->RefreshFurnitureData();
        groups->SetText("simulator: " + Listed(simulator->atrGroupList) +
                        "\ncreator: " + Listed(creator->atrGroupList));
    }

private:
    template <class T>
    Ref<T> Make() { return SceneObject::Create("", &Object())->Add<T>(); }
    // Chains of the ids 1, 3 and of 2 alone become "1-3, 2".
    static std::string Listed(const std::vector<std::vector<FurnitureATR>>& chains) {
        std::string text;
        for (const auto& chain : chains) {
            std::vector<std::string> ids;
            for (const FurnitureATR& each : chain) ids.push_back(std::to_string(each.id));
            text += (text.empty() ? "" : ", ") + Text::Join("-", ids);
        }
        return text.empty() ? "none" : text;
    }

    Ref<OrvaneFurnitureBatchSimulator> simulator;
    Ref<OrvaneFurnitureCreator> creator;
    Ref<FurnitureLayerATRShower> house;
};
COMPONENT(FurnitureBench);
