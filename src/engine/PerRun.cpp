#include "engine/PerRun.h"

static PerRunBase* first = nullptr;

PerRunBase::PerRunBase() : next(first) {
    if (first) first->previous = this;
    first = this;
}

PerRunBase::~PerRunBase() {
    (previous ? previous->next : first) = next;
    if (next) next->previous = previous;
}

void PerRunBase::ResetAll() {
    for (PerRunBase* each = first; each; each = each->next) each->Reset();
}
