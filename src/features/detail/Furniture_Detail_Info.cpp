/*
 * Fills the furniture page with the decoration points and the description of one table row.
 */
#include "features/detail/Furniture_Detail_Info.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/house/HousingTexts.h"

COMPONENT(Furniture_Detail_Info);

void Furniture_Detail_Info::NameFields(Fields& f) {
    f("decoPoint", decoPoint);
    f("desc", desc);
}

void Furniture_Detail_Info::Init(const FurniData* furniture) {
    if (!furniture) return;
    // The looked-up text is itself the format, so it decides where the points appear in the
    // sentence.
    decoPoint->SetText(Format(cText::GetText(HousingTexts::DecoPoints), furniture->furni_point));
    desc->SetText(cText::GetText(furniture->furni_desc_id));
}
