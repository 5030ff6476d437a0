#include "sample/server/SampleData.h"

/// The build runs it once, so that not every test parses the sample world's tables: sampledata FOLDER
int main(int, char** arguments) { SampleData::Build(arguments[1]); }
