#pragma like Untinted
#pragma blend none
