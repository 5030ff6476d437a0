#include "sample/files/SampleData.h"

/// The build runs it once, so that not every test parses the sample world's tables: sampledata TARGET
/// It also makes data bases from other folders of text tables: sampledata TARGET FOLDER
int main(int count, char** arguments) {
    if (count > 2) SampleData::BuildOthers(arguments[1], arguments[2]);
    else SampleData::Build(arguments[1]);
}
