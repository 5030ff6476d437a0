#pragma like Text
