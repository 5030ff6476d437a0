/*
 * Instantiates the chosen template below its own object on waking.
 */
#include "devtools/bench/Prop.h"

#include "engine/Fields.h"
#include "engine/Template.h"

COMPONENT(Prop);

void Prop::NameFields(Fields& f) { f("original", original); }
void Prop::OnWake() { Instantiate(original, &Object()); }
