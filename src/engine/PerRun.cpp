/*
 * Links variables into a list through their own pointers, so End(1) resets those of span 1 and 2
 * but not 0.
 */
#include "engine/PerRun.h"

static PerSpanBase* first = nullptr;

PerSpanBase::PerSpanBase(int span) : span(span), next(first) {
    if (first) first->previous = this;
    first = this;
}

PerSpanBase::~PerSpanBase() {
    (previous ? previous->next : first) = next;
    if (next) next->previous = previous;
}

void PerSpanBase::End(int span) {
    for (PerSpanBase* each = first; each; each = each->next)
        if (each->span >= span) each->Reset();
}
