#include "sample/files/SampleData.h"

/// The build runs it once, so that the tests needn't parse the sample world's tables each time: sampledata TARGET
/// It also makes databases from other folders of text tables: sampledata TARGET FOLDER
int main(int count, char** arguments) {
    if (count > 2) SampleData::BuildOthers(arguments[1], arguments[2]);
    else SampleData::Build(arguments[1]);
}
