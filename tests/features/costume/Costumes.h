#pragma once

/// The items that the tests of costumes wear, dye and put into the book.
enum CostumeItem : int { Hat = 2221, Robe = 2222, Greaves = 2224, Cape = 2225 };
