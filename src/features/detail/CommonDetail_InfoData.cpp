/*
 * Lays out a key, its value and a separator from left to right, each placed by the measured width
 * of the text before it. Show has to run before GetWidth, which measures the texts and the gap
 * that Show has set.
 */
#include "features/detail/CommonDetail_InfoData.h"

#include "engine/sprites/Kit2dSprite.h"
#include "features/detail/CommonDetail.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(CommonDetail_InfoData);

void CommonDetail_InfoData::NameFields(Fields& f) {
    f("keyTMesh", keyTMesh);
    f("valueTMesh", valueTMesh);
    f("endLine", endLine);
}

static void PlaceAfter(const Component& piece, const Component& before, float distance) {
    const Vector3 at = piece.Object().LocalPosition();
    piece.Object().SetLocalPosition({before.Object().LocalPosition().x + distance, at.y, at.z});
}

void CommonDetail_InfoData::Show(const std::string& key, const std::string& value, bool isLastData) {
    lineWidth = CommonDetail::Instance()->lineWidth;
    Object().SetActive(true);
    keyTMesh->SetText(key);
    valueTMesh->SetText(value);
    // The value must be placed first, since the separator is positioned from it. With the key at x
    // 0 and 4 wide, a value 3 wide and a gap of 1, the value goes to 5 and the separator to 9.
    PlaceAfter(*valueTMesh, *keyTMesh, keyTMesh->GetTextWidth() + lineWidth);
    PlaceAfter(*endLine, *valueTMesh, valueTMesh->GetTextWidth() + lineWidth);
    endLine->Object().SetActive(!isLastData);
}

void CommonDetail_InfoData::Hide() { Object().SetActive(false); }

float CommonDetail_InfoData::GetWidth() {
    return keyTMesh->GetTextWidth() + valueTMesh->GetTextWidth() + 2 * lineWidth + endLine->GetBounds().Size().x;
}
