/*
 * Keeps a list of pieces for each layer of one floor, and parent and child links between pieces
 * that overlap. IsPlaceable only tests; PutInNode links and adds without testing, so callers must
 * check first, as PutInNodeForInit does. Neither PutInNode nor PutOutNode updates the ranks, so
 * CaculateRank has to follow a change before they are used.
 */
#include "features/housing/placement/FurnitureArranger.h"

#include <deque>

using namespace Constants::HousingValues;
using enum HousingLayerType;

FurnitureArranger::FurnitureArranger(int floorWidth) : width(floorWidth) {
    for (const auto family : {eFurnitureLayer::Rug, eFurnitureLayer::Wall, eFurnitureLayer::Curtain,
                              eFurnitureLayer::Floor, eFurnitureLayer::Ceiling}) {
        // The layer nodes go in before any furniture, so that the first piece has something to
        // stand on.
        Node* node = layers.emplace_back(std::make_unique<Node>(family, width)).get();
        for (const HousingLayerType layer : node->targetLayers) placed[static_cast<int>(layer)].push_back(node);
    }
}

// The pieces belong to their FObjects and can outlive this floor, so they are reset while the
// layer nodes still exist.
FurnitureArranger::~FurnitureArranger() { ResetFurnitures(); }

// Checking whether something fits.

bool FurnitureArranger::IsPlaceable(const Node& node, HousingLayerType layer) const {
    // A piece that spans layers must fit on all of them at once; the requested layer plays no
    // part.
    if (node.isMultiLayerFurniture)
        return std::ranges::all_of(node.targetLayers, [&](HousingLayerType each) { return IsPlaceableOn(node, each); });
    return std::ranges::count(node.availableLayers, layer) && IsPlaceableOn(node, layer);
}

/// Every piece that `node` overlaps must be able to carry it, and together these pieces must support its whole base.
bool FurnitureArranger::IsPlaceableOn(const Node& node, HousingLayerType layer) const {
    const NodeBounds bounds = node.GetBounds(layer);
    CellSet roots = node.GetABSRoot(layer), surfaces;
    // CellSet silently ignores cells outside its grid, so a base that sticks out has to be
    // rejected by its bounds.
    if (bounds.minX < 0 || bounds.maxX >= CellSet::Width || bounds.minY < 0 || bounds.maxY >= CellSet::Height)
        return false;
    bool overlaps = false;
    for (const Node* other : On(layer)) {
        if (!bounds.Overlaps(other->GetBounds(layer))) continue;
        overlaps = true;
        const CellSet& surface = other->GetABSPlaceablePlaceList(layer);
        // With a base on cells 3 to 6, a support covering 3 and 4 leaves 5 and 6 open, and a
        // second one covering those completes it. An overlapped piece that carries none of the
        // open cells, or whose surface crosses one already counted, rules the spot out.
        if ((roots & surface).Empty() || !(surfaces & surface).Empty()) return false;
        roots = roots - surface;
        surfaces |= surface;
    }
    return overlaps && roots.Empty();
}

// Placing.

void FurnitureArranger::PutInNode(Node& node) {
    node.Place();
    for (const HousingLayerType layer : node.targetLayers) {
        auto& there = placed[static_cast<int>(layer)];
        const NodeBounds bounds = node.GetBounds(layer);
        // Linking comes before the piece joins the list, otherwise it would overlap and link to
        // itself.
        for (Node* other : there)
            if (bounds.Overlaps(other->GetBounds(layer))) other->Link(node);
        there.push_back(&node);
    }
}

void FurnitureArranger::PutOutNode(Node& node) {
    node.Unplace();
    // Loops over a copy, because unlinking can change node.parents.
    for (Node* parent : std::vector(node.parents)) parent->DisLink(node);
    for (auto& there : placed) std::erase(there, &node);
}

std::vector<PlacingPhysics2D*> FurnitureArranger::PutInNodeForInit(const std::vector<Node*>& nodes) {
    std::vector<Node*> pending = nodes;
    // Repeats until a pass places nothing. For a table and then a lamp on it, the first pass tries
    // the lamp too early and places the table, the second places the lamp, and the third finds
    // nothing left.
    for (size_t before = pending.size() + 1; pending.size() < before;) {
        before = pending.size();
        // Going backwards, an erase shifts only entries that were already tried.
        for (size_t i = pending.size(); i-- > 0;)
            if (IsPlaceable(*pending[i], pending[i]->curLayerType)) {
                PutInNode(*pending[i]);
                pending.erase(pending.begin() + static_cast<ptrdiff_t>(i));
            }
    }
    // Ranks must be final before onPlaced, as its handlers refresh the drawings.
    CaculateRank();
    for (Node* node : nodes) {
        node->IsValid = !std::ranges::count(pending, node);
        node->onPlaced(*node);
    }
    return pending;
}

void FurnitureArranger::ResetFurnitures() {
    for (auto& there : placed) {
        for (Node* node : there) node->Reset();
        // The layer nodes stay, so the floor can be furnished again.
        std::erase_if(there, [](const Node* node) { return !node->IsLayer(); });
    }
}

// Visits parents before children, using parentsCount as a countdown, so rank becomes the longest
// chain below a piece: table 0, cloth 1, and a vase touching both gets 2.
void FurnitureArranger::CaculateRank() {
    std::vector<Node*> all;
    for (int layer = 0; layer < HousingLayerCount; layer++)
        for (Node* node : placed[layer])
            if (!node->IsLayer() && node->targetLayers[0] == HousingLayerType{layer}) all.push_back(node);
    std::deque<Node*> ready;
    for (Node* node : all) {
        const bool onTheFloor = std::ranges::any_of(node->parents, &Node::IsLayer);
        node->parentsCount = onTheFloor ? 0 : static_cast<int>(node->parents.size());
        node->rank = 0;
        node->multiLayerRank = node->parentsCount == 0 && node->isMultiLayerFurniture;
        if (node->parentsCount == 0) ready.push_back(node);
    }
    for (; !ready.empty(); ready.pop_front())
        for (const Node& node = *ready.front(); Node * child : node.children) {
            // A child that spans layers starts a new multiLayerRank with rank 0; another child
            // keeps the parent's multiLayerRank and goes one rank higher.
            if (child->isMultiLayerFurniture) {
                child->multiLayerRank = std::max(child->multiLayerRank, node.multiLayerRank + 1);
                child->rank = 0;
            } else {
                child->multiLayerRank = std::max(child->multiLayerRank, node.multiLayerRank);
                child->rank = std::max(child->rank, node.rank + 1);
            }
            // A child that started at 0 drops below it here, so it isn't queued twice.
            if (--child->parentsCount == 0) ready.push_back(child);
        }
}

// Size of the floor.

bool FurnitureArranger::IsContractable() const {
    for (int layer = 0; layer < HousingLayerCount; layer++)
        for (const Node* node : placed[layer]) {
            // At a width of 40, a piece reaching column 30 blocks the change, one ending at 29
            // doesn't, and one starting at 40 or beyond is ignored.
            const NodeBounds bounds = node->GetBounds(HousingLayerType{layer});
            if (!node->IsLayer() && bounds.maxX >= width - 10 && bounds.minX < width) return false;
        }
    return true;
}

void FurnitureArranger::Resize(int newWidth) {
    width = newWidth;
    for (const auto& layer : layers) layer->Resize(width);
}

std::vector<XYATR> FurnitureArranger::GetMovementATRList() const {
    std::vector<XYATR> all;
    for (const Node* node : On(MidFloor)) all.insert(all.end(), node->movement.begin(), node->movement.end());
    return all;
}

CellSet FurnitureArranger::GetUnusedPlaceableList(HousingLayerType layer) const {
    CellSet free;
    if (layer != None)
        for (const Node* node : On(layer)) free |= node->GetABSUnusedPlaceableList(layer);
    return free;
}

// Pets.

bool PetArranger::IsPlaceable(const PlacingPhysics2D& pet) const {
    // Skips the pet itself, so one already listed may keep its cell.
    return std::ranges::none_of(
        placedPetList, [&](const auto* other) { return other != &pet && other->Position() == pet.Position(); });
}

void PetArranger::PutInNode(PlacingPhysics2D& pet) {
    if (!std::ranges::count(placedPetList, &pet)) placedPetList.push_back(&pet);
}
