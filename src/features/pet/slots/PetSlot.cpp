/*
 * Contains just the component entry for PetSlot, whose methods are in the header.
 */
#include "features/pet/slots/PetSlot.h"

COMPONENT(PetSlot);
