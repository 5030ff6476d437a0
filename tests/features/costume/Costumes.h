#pragma once

/// Items that the costume tests wear, dye and add to the book.
enum CostumeItem : int { Hat = 2221, Robe = 2222, Greaves = 2224, Cape = 2225 };
