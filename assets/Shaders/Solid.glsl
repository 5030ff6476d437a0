#pragma like Sprite
#pragma blend none
